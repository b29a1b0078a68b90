#include "Meta/Friends/Rows/FriendItem.h"
#include "Common/Network/NetworkCaller.h"
#include "Meta/Friends/FriendManager.h"
#include "Meta/Widgets/PlayerRow.h"
#include "Meta/Widgets/SocialDialogs.h"
#include "Meta/Widgets/ViewTeamPanel.h"

void FriendItem::Created()
{
    Owner().Get<Button>().AddListener([this] { OfferProfile(); }, Life());
}

void FriendItem::ShowPlayer(const UserHeader& player)
{
    _userId = player.Id;
    Owner().Get<PlayerRow>().SetPlayer(player);
}

Task<bool> FriendItem::Befriend()
{
    if (_friendManager->RefuseToAdd(_userId)) co_return false;  // the call's dialogs would blame the connection
    const Response response = co_await _networkCaller->Invoke(
        [this, id = _userId] { return _friendManager->AddFriendById(id); }, ConnectionType::ForceRetryCancel);
    co_return response.IsSuccessful();
}

Task<bool> FriendItem::Unfriend()
{
    const Response response = co_await _networkCaller->Invoke(
        [this, id = _userId] { return _friendManager->DeleteFriend(id); }, ConnectionType::ForceRetryCancel);
    co_return response.IsSuccessful();
}

// The list that is read anew may be slow, or have come already: then the row shows another player.
Task<bool> FriendItem::GoAfter(Task<bool> answer)
{
    const std::string answered = _userId;
    const bool isDone = co_await answer;
    if (isDone && Exists() && _userId == answered) Owner().DestroyNow();
    co_return isDone;
}

void FriendItem::OfferProfile()
{
    ViewTeamPanel::Around(Owner()).ShowPanel(
        *_viewProfileTrans, [dialogs = _socialDialogs, id = _userId] { dialogs->ShowProfile(id).Forget(); }, false);
}

void FriendItem::Fields(FieldList& f) { f.FIELDS(_viewProfileTrans); }
