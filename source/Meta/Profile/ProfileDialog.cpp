#include "Meta/Profile/ProfileDialog.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Network/NetworkCaller.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Friends/FriendList.h"
#include "Framework/Friends/IFriendAPI.h"
#include "Framework/Teams/MyTeam.h"
#include "Framework/Users/MyProfile.h"
#include "Meta/Profile/ProfileView.h"
#include "Meta/Widgets/SocialDialogs.h"

void ProfileDialog::Started()
{
    OnPress(_view->TeamButton(), [this] { return ShowTeamInfo(); });
    OnPress(*_btnAddFriend, [this] { return AddFriend(); });
    OnPress(*_btnRemoveFriend, [this] { return RemoveFriend(); });
    Show(FirstOffer());

    _view->ShowPlayer(_profile);
    if (const TeamData team = Team(); team.Id.empty()) _view->ShowNoTeam();
    else _view->ShowTeam(team.Name, team.Logo);
    _view->ShowProgress(
        [this](const std::string& id) { return IsOwn() ? int32_t((*_userWallet)[id]) : _profile.FindCollectible(id); });
}

bool ProfileDialog::IsOwn() const { return _myProfile->Profile() && _myProfile->Profile()->Id == _profile.Id; }

// The device's copy of the own profile follows neither the team nor the wallet.
TeamData ProfileDialog::Team() const
{
    TeamData team;
    if (!IsOwn())
    {
        team.Id = Metadata("TeamId");
        team.Name = Metadata("TeamName");
        team.Logo = Metadata("TeamAvatar");
    }
    else if (const TeamData* joined = _myTeam->JoinedBy(_profile.Id)) team = *joined;
    return team;
}

ProfileDialog::Offer ProfileDialog::FirstOffer() const
{
    if (IsOwn()) return Offer::None;
    const Friend* known = _friendList->FindFriendById(_profile.Id);
    if (!known) return Offer::Add;
    if (known->State == FriendStateType::Friends) return Offer::Remove;
    return known->State == FriendStateType::RequestSent ? Offer::Requested : Offer::None;
}

void ProfileDialog::Show(Offer offer)
{
    _friendPanel->SetActive(offer != Offer::None);
    _btnAddFriend->Owner().SetActive(offer == Offer::Add);
    _requested->SetActive(offer == Offer::Requested);
    _btnRemoveFriend->Owner().SetActive(offer == Offer::Remove);
}

Task<> ProfileDialog::ShowTeamInfo()
{
    const std::string teamId = Team().Id;
    if (!teamId.empty() && co_await _socialDialogs->ShowTeam(teamId) && Exists()) CloseAnimated();
}

Task<> ProfileDialog::AddFriend()
{
    const Response response = co_await _networkCaller->Invoke(
        [this] { return _friendApi->AddFriendById(_profile.Id); }, ConnectionType::ForceRetryCancel);
    if (response.IsSuccessful() && Exists()) Show(Offer::Requested);
}

Task<> ProfileDialog::RemoveFriend()
{
    const Response response = co_await _networkCaller->Invoke(
        [this] { return _friendApi->DeleteFriend(_profile.Id); }, ConnectionType::ForceRetryCancel);
    if (response.IsSuccessful() && Exists()) Show(Offer::None);
}

std::string ProfileDialog::Metadata(std::string_view key) const
{
    const Json* value = _profile.FindMetaData(key);
    return value && value->IsText() ? value->AsText() : "";
}

void ProfileDialog::Fields(FieldList& f) { f.FIELDS(_view, _btnAddFriend, _btnRemoveFriend, _requested, _friendPanel); }
