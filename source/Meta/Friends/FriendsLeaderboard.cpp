#include "Meta/Friends/FriendsLeaderboard.h"
#include "Common/Menu/DialogFlows.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Rectangle.h"
#include "Engine/Scene/Scene.h"
#include "Framework/Friends/FriendList.h"
#include "Framework/Users/MyProfile.h"
#include "Meta/Account/SignIn/AccountLink.h"
#include "Meta/Friends/FriendListWatch.h"
#include "Meta/Leaderboard/LeaderboardPageItem.h"

void FriendsLeaderboard::Created()
{
    LeaderboardHandler::Created();
    WatchFriendList(*this, [this] { Reload(); });
    OnPress(*_btnLogin, [this] { return LoginFacebook(); });
    _fullTop = Owner().Get<Rectangle>().OffsetMax().Y;
}

Task<bool> FriendsLeaderboard::LoadLeaderboardRecords(CancelToken load)
{
    if (!co_await WaitForFriendList(*_friendList, *this) || load.IsCancelled()) co_return false;
    std::vector<LeaderboardRecord> records;  // the old ones stay in sight until these are here
    if (std::vector<std::string> owners = FriendIds(); !owners.empty())
    {
        if (!_profile->IsGuestProfile()) owners.push_back(_profile->Profile()->Id);
        auto page = co_await LeaderboardApi->GetRecordsByIds(
            {.LeaderboardId = PlayersBoardId, .Limit = PageSize, .Cursor = {}, .OwnersId = owners});
        if (load.IsCancelled() || !page.IsSuccessful()) co_return false;
        records = std::move(page.Result.Records).value_or(std::vector<LeaderboardRecord>());
    }
    _leaderboardRecords = std::move(records);
    ShowLoginPanel(!_accountLink->HasLink(FacebookSignIn));
    ShowRows(_leaderboardRecords.size());
    co_return true;
}

void FriendsLeaderboard::SetItem(SceneObject& row, int index)
{
    row.Get<LeaderboardPageItem>().SetItemData(_leaderboardRecords.at(size_t(index)), index + 1);
}

std::vector<std::string> FriendsLeaderboard::FriendIds() const
{
    std::vector<std::string> ids;
    for (const Friend& entry : *_friendList->GetAllWithState(FriendStateType::Friends))
        if (entry.State == FriendStateType::Friends) ids.push_back(entry.UserHeader.Id);
    return ids;
}

Task<> FriendsLeaderboard::LoginFacebook()
{
    const AccountLink::Answer answer = co_await _accountLink->SignIn(FacebookSignIn);
    if (AccountLink::IsLinked(answer) && Exists()) ShowLoginPanel(false);
}

void FriendsLeaderboard::ShowLoginPanel(bool isOffered)
{
    _loginPanel->Owner().SetActive(isOffered);
    auto& ranking = Owner().Get<Rectangle>();
    ranking.SetOffsetMax({ranking.OffsetMax().X, _fullTop - (isOffered ? _loginPanel->Size().Y : 0)});
}

void FriendsLeaderboard::Fields(FieldList& f)
{
    LeaderboardHandler::Fields(f);
    f.FIELDS(_loginPanel, _btnLogin);
}
