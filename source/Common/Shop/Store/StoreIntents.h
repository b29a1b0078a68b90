#pragma once
#include "Common/Shop/Store/IStoreIntent.h"
#include "Common/Shop/Store/IStorePlatform.h"
#include "Engine/Base/Object.h"

class Device;
class StaticVariables;
struct StoreSettings;

class GooglePlayIntent : public Object, public IStoreIntent
{
public:
    GooglePlayIntent(IStorePlatform& platform, const StoreSettings& settings, const Device& device);

    void OpenAppPage() override { _platform.OpenUrl(_appPage); }
    void OpenCommentsPage() override { Review().Forget(); }

private:
    Task<> Review();

    IStorePlatform& _platform;
    std::string _appPage;
};

class AppStoreIntent : public IStoreIntent
{
public:
    AppStoreIntent(IStorePlatform& platform, const StoreSettings& settings);

    void OpenAppPage() override { _platform.OpenUrl(_appPage); }

private:
    IStorePlatform& _platform;
    std::string _appPage;
};

// A store with an app of its own, and web pages for devices that lack it.
class AppLinkIntent : public IStoreIntent
{
protected:
    AppLinkIntent(IStorePlatform& platform, std::string storePackage, std::string host, const Device& device,
        const StaticVariables& variables);

    void Open(const std::string& link, const std::string& webPath, const char* action = "ACTION_VIEW");

    const std::string _ourPackage, _developerId;

private:
    IStorePlatform& _platform;
    const std::string _storePackage, _host;
};

class BazaarIntent : public AppLinkIntent
{
public:
    BazaarIntent(IStorePlatform& platform, const StoreSettings& settings, const Device& device,
        const StaticVariables& variables);

    void OpenAppPage() override;
    void OpenCommentsPage() override;
    void OpenDeveloperPage() override;
    void OpenLoginPage() override;
};

class MyketIntent : public AppLinkIntent
{
public:
    MyketIntent(IStorePlatform& platform, const StoreSettings& settings, const Device& device,
        const StaticVariables& variables);

    void OpenAppPage() override;
    void OpenCommentsPage() override;
    void OpenDeveloperPage() override;
};
