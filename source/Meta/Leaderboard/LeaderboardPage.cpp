#include "Meta/Leaderboard/LeaderboardPage.h"

#include "Common/Controls/TabController.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Framework/Users/MyProfile.h"
#include "Meta/Leaderboard/LocationLeaderboard.h"

void LeaderboardPage::Started()
{
    _locationTab->ActivateItem(LocationLeaderboard::WorldTab);
    _leaderboardTypeTab->ActivateItem("Friends");
    ShowLocalName();
    _language->Changed.Subscribe(Life(), [this](const LanguageChanged&) { ShowLocalName(); });
}

// A location is a code such as "IR". One that the texts have no name for is shown as it is.
void LeaderboardPage::ShowLocalName()
{
    const std::string location = _profile->Profile() ? _profile->Profile()->Location : "";
    const std::string key = location.empty() ? "RanksLocal" : "Location_" + location;
    for (const Ref<Scrivo>& label : _txtLocalName)
        label->SetText(_texts->Has(key) ? _texts->GetText(key, location) : location);
}

void LeaderboardPage::Fields(FieldList& f) { f.FIELDS(_leaderboardTypeTab, _locationTab, _txtLocalName); }
