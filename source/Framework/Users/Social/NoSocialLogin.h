#pragma once
#include "Framework/Users/Social/ISocialLogin.h"
#include <string>
#include <vector>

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
