#pragma once
#include "Engine/Tasks/Task.h"

#include <string>

// A link that only one app of the device may answer.
struct AppIntent
{
    std::string Action, Link, Package;
};

// What the stores' pages need of the device.
class IStorePlatform
{
public:
    virtual ~IStorePlatform() = default;

    virtual void OpenUrl(const std::string& address) = 0;
    virtual bool IsAppInstalled(const std::string& package) const = 0;
    virtual void StartIntent(const AppIntent& intent) = 0;
    virtual Task<bool> ShowInAppReview() = 0;  // false when it could not be requested or launched
};
