#include "Meta/Widgets/SocialDialogs.h"

#include "Common/Network/NetworkCaller.h"
#include "Framework/Teams/ITeamsApi.h"
#include "Framework/Users/IUsersApi.h"
#include "Framework/Users/MyProfile.h"

Task<bool> SocialDialogs::ShowProfile(std::string userId)
{
    const auto profile = co_await _networkCaller->Invoke(
        [this, userId] { return Caught(_usersApi->GetProfileByUserId(userId)); }, ConnectionType::ForceRetryCancel);
    if (profile.IsSuccessful()) co_await _profileDoor->Create(profile.Result);
    co_return profile.IsSuccessful();
}

Task<bool> SocialDialogs::ShowTeam(std::string teamId)
{
    const auto team = co_await _networkCaller->Invoke(
        [this, teamId] { return _teamsApi->GetTeam(teamId); }, ConnectionType::ForceRetryCancel);
    if (team.IsSuccessful()) co_await _teamInfoDoor->Create(team.Result);
    co_return team.IsSuccessful();
}

Task<> SocialDialogs::WithName(std::function<void()> action)
{
    if (_myProfile->Profile() && !_myProfile->Profile()->DisplayName.empty())
    {
        action();
        co_return;
    }
    const Ref<ChangeNameDialog> dialog = co_await _changeNameDialog->Create();
    dialog->SetMandatory(std::move(action));
}
