#pragma once
#include "Framework/Time/IOnlineTime.h"

class IGameServerConnection;

// The device's clock, shifted by how far the server's was ahead at its last answer. A test needs no more than
// OnlineTime(clock).
class OnlineTime final : public IOnlineTime
{
public:
    explicit OnlineTime(const Clock& clock) : _clock(clock) {}
    void Init(IGameServerConnection& connection) { _connection = &connection; }  // which needs this clock first

    UtcTime UtcNow() const override { return GetSyncedTime(_clock.Utc()); }
    LocalTime Now() const override { return GetSyncedTime(_clock.Local()); }
    std::string NowOffset() const override { return _clock.ToIso(Now()); }
    UtcTime GetSyncedTime(UtcTime time) const override { return time + _offset; }
    LocalTime GetSyncedTime(LocalTime time) const override { return time + _offset; }
    Task<Response> SyncTime() override;

    UtcTime DeviceNow() const { return _clock.Utc(); }
    // Of an answer, with the device's time when its request left. A text that is no date changes nothing.
    void SetServerTime(std::string_view httpDate, UtcTime askedAt);

private:
    const Clock& _clock;
    IGameServerConnection* _connection = nullptr;
    Ticks _offset{};
};
