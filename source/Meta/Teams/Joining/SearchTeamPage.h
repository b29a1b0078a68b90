#pragma once
#include "Engine/Base/Ref.h"
#include "Framework/Teams/TeamRequests.h"
#include "Meta/Teams/Joining/TeamListPageBase.h"
#include <string>

class Button;
class InputField;
class UserWallet;

// Finds teams by a part of their name; without one, those that have room for a player of this level.
class SearchTeamPage : public TeamListPageBase
{
public:
    static SearchTeamDTO RequestFor(const std::string& query, int levelsWon);

    void Created() override;
    void OnEnabled() override { Clear(); }
    void Fields(FieldList& f) override;

private:
    void Search();
    void Clear();

    Ref<Button> _search, _clearSearch;
    Ref<InputField> _searchInput;

    Service<UserWallet> _userWallet;
};
