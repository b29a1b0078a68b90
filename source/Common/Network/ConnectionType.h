#pragma once
#include <cstdint>

// How much of a call to the server the player sees.
enum class ConnectionType : int32_t {
    NonForceCancel,  // one try, unseen
    NonForceRetry,   // up to five tries a second apart, unseen
    // The player waits, is told of a fault, and after a failure is offered:
    ForceRetry,
    ForceCancel,
    ForceRetryCancel,
    // The same, but the wait is not shown.
    InvisibleForceRetry,
    InvisibleForceCancel,
    InvisibleForceRetryCancel
};
