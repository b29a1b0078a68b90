#pragma once
#include "Framework/Utility/PlayerPrefsPro.h"

struct IGameUpdate
{
    virtual void ExecuteUpdate() = 0;

protected:
    ~IGameUpdate() = default;
};

// A change to the device's data that runs once and for ever. When it throws, it runs again at the next start. The
// loading page runs every IGameUpdate of the scope in order.
class GameUpdate : public IGameUpdate
{
public:
    explicit GameUpdate(PlayerPrefsPro& preferences) : _preferences(preferences) {}
    virtual ~GameUpdate() = default;

    void ExecuteUpdate() override;
    virtual int UpdateNo() const = 0;  // never used twice

protected:
    virtual void ExecuteUpdateInternal() {}

private:
    PlayerPrefsPro& _preferences;
};
