#pragma once
#include "Common/Shop/Store/IStoreIntent.h"
#include "Common/Shop/Store/IStorePlatform.h"
#include "Common/Shop/Store/StoreSettings.h"
#include "Engine/Base/Object.h"
#include "Engine/Services/Service.h"

class Device;
class StaticVariables;

class GooglePlayIntent : public Object, public IStoreIntent
{
public:
    GooglePlayIntent();

    void OpenAppPage() override { _platform->OpenUrl(_appPage); }
    void OpenCommentsPage() override { Review().Forget(); }

private:
    Task<> Review();

    Service<IStorePlatform> _platform;
    Service<const StoreSettings> _settings;
    Service<const Device> _device;
    std::string _appPage;
};

class AppStoreIntent : public IStoreIntent
{
public:
    AppStoreIntent();

    void OpenAppPage() override { _platform->OpenUrl(_appPage); }

private:
    Service<IStorePlatform> _platform;
    Service<const StoreSettings> _settings;
    std::string _appPage;
};

// A store with an app of its own, and web pages for devices that lack it.
class AppLinkIntent : public IStoreIntent
{
protected:
    AppLinkIntent(StoreType store, std::string storePackage);

    void Open(const std::string& link, const std::string& webPath, const char* action = "ACTION_VIEW");

private:
    Service<IStorePlatform> _platform;
    Service<const StoreSettings> _settings;
    Service<const Device> _device;
    Service<const StaticVariables> _variables;
    const std::string _storePackage, _host;

protected:
    const std::string _ourPackage, _developerId;
};

class BazaarIntent : public AppLinkIntent
{
public:
    BazaarIntent() : AppLinkIntent(StoreType::Bazaar, "com.farsitel.bazaar") {}

    void OpenAppPage() override;
    void OpenCommentsPage() override;
    void OpenDeveloperPage() override;
    void OpenLoginPage() override;
};

class MyketIntent : public AppLinkIntent
{
public:
    MyketIntent() : AppLinkIntent(StoreType::Myket, "ir.mservices.market") {}

    void OpenAppPage() override;
    void OpenCommentsPage() override;
    void OpenDeveloperPage() override;
};
