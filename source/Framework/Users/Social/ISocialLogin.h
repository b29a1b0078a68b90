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

// For a device without that login: every attempt fails and says so.
class NoSocialLogin final : public ISocialLogin
{
public:
    bool IsInitialized() const override { return true; }
    void Initialize(std::function<void()> done) override { done(); }
    void ActivateApp() override {}
    void LogIn(std::vector<std::string>, std::function<void(const std::string&)> done) override
    {
        done("not supported on this device");
    }
    bool IsLoggedIn() const override { return false; }
    std::string AccessToken() const override { return {}; }
};
