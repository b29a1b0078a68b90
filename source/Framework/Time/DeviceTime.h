#pragma once
#include "Engine/Base/Clock.h"
#include "Framework/Time/IOnlineTime.h"

// The device's clock, where there is no server to ask.
class DeviceTime : public IOnlineTime
{
public:
    explicit DeviceTime(const Clock& clock) : _clock(clock) {}
    int64_t UtcNowOffset() const override
    {
        return std::chrono::floor<std::chrono::seconds>(_clock.Utc()).time_since_epoch().count();
    }

private:
    const Clock& _clock;
};
