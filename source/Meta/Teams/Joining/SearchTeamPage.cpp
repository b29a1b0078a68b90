#include "Meta/Teams/Joining/SearchTeamPage.h"

#include "Engine/Data/Fields.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/InputField.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Teams/ITeamsApi.h"
#include "Framework/Teams/TeamsApi.h"

void SearchTeamPage::Created()
{
    TeamListPageBase::Created();
    _search->AddListener([this] { Search(); }, Life());
    _clearSearch->AddListener([this] { Clear(); }, Life());
    _searchInput->Submitted.Subscribe(Life(), [this](const std::string&) { Search(); });
    _searchInput->Changed.Subscribe(
        Life(), [this](const std::string& query) { _clearSearch->Owner().SetActive(!query.empty()); });
}

SearchTeamDTO SearchTeamPage::RequestFor(const std::string& query, int levelsWon)
{
    constexpr int MostTeams = 50, MostMembers = 49;
    if (query.empty()) return {.UnlockLevel = levelsWon + 1, .MaxUserCount = MostMembers, .Limit = MostTeams};
    return {.Name = "%" + query + "%", .Limit = MostTeams};
}

void SearchTeamPage::Search()
{
    const SearchTeamDTO request = RequestFor(_searchInput->Value(), (*_userWallet)[BankId::Level]);
    Load([this, request] { return TeamsApi().SearchTeam(request); });
}

void SearchTeamPage::Clear()
{
    _searchInput->Set("");
    Search();
}

void SearchTeamPage::Fields(FieldList& f)
{
    TeamListPageBase::Fields(f);
    f.FIELDS(_search, _clearSearch, _searchInput);
}
