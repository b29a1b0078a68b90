#include "Meta/Friends/ManageFriendsHandler.h"
#include "Common/Controls/BaseBoard.h"
#include "Common/Dialogs/Toast.h"
#include "Common/Text/DynamicTexts.h"
#include "Engine/Interface/Pointer.h"
#include "Framework/Friends/FriendList.h"
#include "Framework/Teams/MyTeam.h"
#include "Framework/Teams/TeamData.h"
#include "Framework/Users/MyProfile.h"
#include "Meta/Friends/DismissedId.h"
#include "Meta/Friends/FriendListWatch.h"
#include "Meta/Friends/Rows/PendingFriendItem.h"
#include "Meta/Friends/Rows/SentFriendRequestItem.h"
#include "Meta/Friends/Rows/SuggestFriendItem.h"
#include "Meta/Widgets/LoadPanel.h"

void ManageFriendsHandler::Created()
{
    WatchFriendList(*this, [this] { _loadPanel->Reload().Forget(); });
}

static bool HasRows(const BaseBoard& list)
{
    return std::ranges::any_of(list.Owner().Children(), &SceneObject::IsActiveSelf);
}

// An answered request goes before the list is read anew, and the last one takes the heading along.
void ManageFriendsHandler::LateUpdate()
{
    _pendingFriendHeader->SetActive(HasRows(*_pendingFriends));
    _sentRequestHeader->SetActive(HasRows(*_sentRequests));
}

void ManageFriendsHandler::ShowManageFriendsTab()
{
    _sections->SetActive(false);
    _loadPanel->Load([this](CancelToken load) { return Fill(load); }).Forget();
}

Task<bool> ManageFriendsHandler::Fill(CancelToken load)
{
    if (!co_await WaitForFriendList(*_friendList, *this) || load.IsCancelled()) co_return false;
    _sections->SetActive(true);
    Owner().In().Get<Pointer>().EndTaps();  // each row may now show another player
    ShowRequests();
    ShowSuggestFriends();
    co_return true;
}

void ManageFriendsHandler::ShowRequests()
{
    std::vector<Friend> received = *_friendList->GetAllWithState(FriendStateType::RequestReceived);
    std::erase_if(received, [](const Friend& entry) { return entry.State != FriendStateType::RequestReceived; });
    _pendingFriends->Show<PendingFriendItem>(
        received, [](PendingFriendItem& row, const Friend& request) { row.SetItemData(request); });

    const std::vector<Friend>& sent = *_friendList->GetAllWithState(FriendStateType::RequestSent);
    _sentRequests->Show<SentFriendRequestItem>(sent, [this](SentFriendRequestItem& row, const Friend& request) {
        row.SetItemData(request, [this] { Tell("FriendRequestDeleted"); });
    });
}

void ManageFriendsHandler::ShowSuggestFriends()
{
    _suggestFriends->Show<SuggestFriendItem>(
        SuggestedTeammates(), [this](SuggestFriendItem& row, const UserHeader& mate) {
            row.SetItemData(
                mate, [this] { Tell("FriendRequestSent"); }, [this, &row, id = mate.Id] { Dismiss(row, id); });
        });
}

std::vector<UserHeader> ManageFriendsHandler::SuggestedTeammates() const
{
    std::vector<UserHeader> suggested;
    if (!_myTeam->HasTeam() || !_profile->Profile()) return suggested;
    const DismissedId dismissed = DismissedId::LoadDismissedId(*_preferences);
    for (const TeamMember& member : _myTeam->Team->Members)
    {
        const bool isKnown = member.Id == _profile->Profile()->Id || _friendList->FindFriendById(member.Id);
        if (!isKnown && !dismissed.Contains(member.Id)) suggested.push_back(member);
        if (suggested.size() == MostSuggestions) break;
    }
    return suggested;
}

void ManageFriendsHandler::Dismiss(SuggestFriendItem& row, const std::string& userId)
{
    DismissedId::LoadDismissedId(*_preferences).AddId(userId, *_preferences);
    row.Owner().SetActive(false);
    row.Owner().Destroy();
    Tell("UserDismissed");
}

void ManageFriendsHandler::Tell(std::string_view key) { _toast->Show(_dynamicTexts->GetText(key)); }

void ManageFriendsHandler::Fields(FieldList& f)
{
    f.FIELDS(_loadPanel, _sections, _pendingFriendHeader, _pendingFriends, _suggestFriends, _sentRequestHeader,
        _sentRequests);
}
