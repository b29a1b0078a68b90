#include "Common/Shop/Store/StoreIntents.h"
#include "Engine/Web/Device.h"
#include "Framework/Utility/StaticVariables.h"

GooglePlayIntent::GooglePlayIntent()
    : _appPage("https://" + _settings->Hosts.at(StoreType::GooglePlay) + "/store/apps/details?id=" + _device->Package())
{}

Task<> GooglePlayIntent::Review()
{
    if (!co_await _platform->ShowInAppReview()) OpenAppPage();
}

AppStoreIntent::AppStoreIntent()
    : _appPage("itms-apps://" + _settings->Hosts.at(StoreType::AppStore) + "/app/id" + _settings->AppStoreId)
{}

// ---- stores with an app ----

AppLinkIntent::AppLinkIntent(StoreType store, std::string storePackage)
    : _storePackage(std::move(storePackage)), _host(_settings->Hosts.at(store)), _ourPackage(_device->Package()),
      _developerId(_variables->GetString("DeveloperID"))
{}

void AppLinkIntent::Open(const std::string& link, const std::string& webPath, const char* action)
{
    if (_platform->IsAppInstalled(_storePackage)) _platform->StartIntent({action, link, _storePackage});
    else _platform->OpenUrl("https://" + _host + webPath);
}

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

void MyketIntent::OpenAppPage() { Open("myket://details?id=" + _ourPackage, "/app/" + _ourPackage); }
void MyketIntent::OpenCommentsPage() { Open("myket://comment?id=" + _ourPackage, "/app/" + _ourPackage); }
void MyketIntent::OpenDeveloperPage() { Open("myket://developer/" + _ourPackage, "/developer/" + _developerId); }
