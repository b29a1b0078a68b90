#include "Common/Links/PrivacyController.h"

void PrivacyController::Started()
{
    if (_btnPrivacy) _btnPrivacy->AddListener([this] { ShowPrivacyPolicy(); }, Life());
}

void PrivacyController::ShowPrivacyPolicy()
{
    if (!Site.starts_with("https://")) return Log::Error("No safe site is set for the privacy policy");
    std::string site = Site;
    while (site.ends_with('/')) site.pop_back();
    if (_pages) _pages->Publish({site + "/privacy-policy"});
}

void PrivacyController::Fields(FieldList& f) { f.FIELDS(Site, _btnPrivacy); }
