#include "Common/Shop/Store/StoreIntents.h"
#include "Common/Shop/Store/StoreSettings.h"
#include "Engine/Web/Device.h"
#include "Framework/Utility/StaticVariables.h"

GooglePlayIntent::GooglePlayIntent(IStorePlatform& platform, const StoreSettings& settings, const Device& device)
    : _platform(platform),
      _appPage("https://" + settings.Hosts.at(StoreType::GooglePlay) + "/store/apps/details?id=" + device.Package())
{}

Task<> GooglePlayIntent::Review()
{
    if (!co_await _platform.ShowInAppReview()) OpenAppPage();
}

AppStoreIntent::AppStoreIntent(IStorePlatform& platform, const StoreSettings& settings)
    : _platform(platform),
      _appPage("itms-apps://" + settings.Hosts.at(StoreType::AppStore) + "/app/id" + settings.AppStoreId)
{}

// ---- stores with an app ----

AppLinkIntent::AppLinkIntent(IStorePlatform& platform, std::string storePackage, std::string host, const Device& device,
    const StaticVariables& variables)
    : _ourPackage(device.Package()), _developerId(variables.GetString("DeveloperID")), _platform(platform),
      _storePackage(std::move(storePackage)), _host(std::move(host))
{}

void AppLinkIntent::Open(const std::string& link, const std::string& webPath, const char* action)
{
    if (_platform.IsAppInstalled(_storePackage)) _platform.StartIntent({action, link, _storePackage});
    else _platform.OpenUrl("https://" + _host + webPath);
}

BazaarIntent::BazaarIntent(
    IStorePlatform& platform, const StoreSettings& settings, const Device& device, const StaticVariables& variables)
    : AppLinkIntent(platform, "com.farsitel.bazaar", settings.Hosts.at(StoreType::Bazaar), device, variables)
{}

void BazaarIntent::OpenAppPage() { Open("bazaar://details?id=" + _ourPackage, "/app/" + _ourPackage); }
void BazaarIntent::OpenCommentsPage()
{
    Open("bazaar://details?id=" + _ourPackage, "/app/" + _ourPackage, "ACTION_EDIT");
}
void BazaarIntent::OpenDeveloperPage()
{
    Open("bazaar://collection?slug=by_author&aid=" + _developerId, "/developer/" + _developerId);
}
void BazaarIntent::OpenLoginPage() { Open("bazaar://login", "/install"); }

MyketIntent::MyketIntent(
    IStorePlatform& platform, const StoreSettings& settings, const Device& device, const StaticVariables& variables)
    : AppLinkIntent(platform, "ir.mservices.market", settings.Hosts.at(StoreType::Myket), device, variables)
{}

void MyketIntent::OpenAppPage() { Open("myket://details?id=" + _ourPackage, "/app/" + _ourPackage); }
void MyketIntent::OpenCommentsPage() { Open("myket://comment?id=" + _ourPackage, "/app/" + _ourPackage); }
void MyketIntent::OpenDeveloperPage() { Open("myket://developer/" + _ourPackage, "/developer/" + _developerId); }
