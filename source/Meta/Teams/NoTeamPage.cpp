#include "Meta/Teams/NoTeamPage.h"

#include "Common/Controls/TabController.h"
#include "Engine/Data/Fields.h"
#include "Engine/Interface/Button.h"

void NoTeamPage::Created()
{
    auto selects = [this](Button& tab, const char* item) {
        tab.AddListener([this, item] { _tabController->ActivateItem(item); }, Life());
    };
    selects(*_join, "Explore");
    selects(*_search, "Search");
    selects(*_create, "Create");
    _tabController->ActivateItem("Explore");
}

void NoTeamPage::Fields(FieldList& f) { f.FIELDS(_tabController, _join, _search, _create); }
