#pragma once
#include <functional>
#include <string>
#include <vector>

// The social network's login on the device, a service.
class ISocialLogin
{
public:
    virtual ~ISocialLogin() = default;

    virtual bool IsInitialized() const = 0;
    virtual void Initialize(std::function<void()> done) = 0;
    virtual void ActivateApp() = 0;

    // When it is done, IsLoggedIn tells how it went, and the text why not.
    virtual void LogIn(
        std::vector<std::string> readPermissions, std::function<void(const std::string& error)> done) = 0;
    virtual bool IsLoggedIn() const = 0;
    virtual std::string AccessToken() const = 0;
};
