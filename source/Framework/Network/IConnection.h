#pragma once
#include "Engine/Tasks/Task.h"
#include <string>

// The connection to the game server, as features see it.
class IConnection
{
public:
    virtual ~IConnection() = default;

    virtual bool IsOnline() const = 0;            // a session is held that has not expired; the server is not asked
    virtual Task<bool> EnsureSocket() = 0;        // whether the realtime socket is connected afterwards
    virtual Task<bool> EnsureSession() = 0;       // whether a valid session is held afterwards
    virtual std::string GetUserId() const = 0;    // "local" without a session
    virtual std::string GetUsername() const = 0;  // "n/a" without a session
    virtual Task<> Disconnect() = 0;              // forgets the session, as before a switch of accounts

    // The stored preference that names a linked account. Who sets it calls Disconnect.
    static constexpr const char* CustomIdKey = "custom_id";
};
