#include "Framework/Users/UsersApi.h"
#include "Engine/Base/Need.h"
#include "Framework/Network/IGameServerConnection.h"
#include "Framework/Sync/IStorageSync.h"
#include "Framework/Teams/MyTeam.h"
#include "Framework/Teams/TeamData.h"
#include "Framework/Users/MyProfile.h"

static void ApplyProfileChange(const ChangeProfileDTO& change, UserHeader& player)
{
    if (change.DisplayName) player.DisplayName = *change.DisplayName;
    if (!change.HasAvatar()) return;
    const AvatarData avatar = change.Avatar();
    if (avatar.Type == AvatarType::URL) player.AvatarURL = avatar.Avatar;
    player.SetAvatar(avatar);
}

std::string UsersApi::GetUsername() const { return _connection->GetUsername(); }

Task<ResponseOf<UserProfile>> UsersApi::GetProfileByUserId(std::string userId)
{
    if (userId.empty() || userId == _connection->GetUserId()) return GetOwnProfile();
    return GetOtherProfile("users_get_profile", std::move(userId));
}

Task<ResponseOf<UserProfile>> UsersApi::GetProfileByUsername(std::string username)
{
    if (username.empty() || username == GetUsername()) return GetOwnProfile();
    return Caught(GetOtherProfile("users_get_profile_username", std::move(username)));
}

Task<ResponseOf<UserProfile>> UsersApi::GetOwnProfile()
{
    const Response read = co_await _sync->Get(*_myProfile);
    if (!read.IsSuccessful()) co_return read;
    _doneUserUpdate->Publish();
    co_return ResponseOf<UserProfile>::With(Need(_myProfile->Profile(), "the own profile"));
}

Task<ResponseOf<UserProfile>> UsersApi::GetOtherProfile(std::string procedure, std::string player)
{
    auto answer = co_await _connection->Rpc<GetUserProfileDTO>(procedure, player);
    co_return ResponseOf<UserProfile>(answer, std::move(answer.Result.Profile));
}

Task<Response> UsersApi::ChangeProfile(ChangeProfileDTO dto)
{
    const Response response = co_await _connection->Rpc("users_change_profile", dto);
    if (!response.IsSuccessful()) co_return response;

    UserProfile& profile = Need(_myProfile->Profile(), "the own profile");
    const std::string ownId = profile.Id;
    ApplyProfileChange(dto, profile);
    _myProfile->OutdateReads();
    _doneUserUpdate->Publish();
    if (TeamMember* member = _myTeam->Team ? _myTeam->Team->FindMember(ownId) : nullptr)
    {
        ApplyProfileChange(dto, *member);
        _doneTeamUpdate->Publish();
    }
    co_return response;
}

Task<ResponseOf<UserHeadersDTO>> UsersApi::SearchUsers(std::string searchPattern, int32_t limit)
{
    return _connection->Rpc<UserHeadersDTO>("users_search", SearchUsersDTO{std::move(searchPattern), limit});
}

Task<ResponseOf<LinkResponseDTO>> UsersApi::GoogleSignIn(std::string googleId)
{
    return Caught(_connection->Rpc<LinkResponseDTO>("google_link", googleId));
}

Task<ResponseOf<LinkResponseDTO>> UsersApi::FacebookSignIn(std::string facebookToken)
{
    return Caught(_connection->Rpc<LinkResponseDTO>("facebook_link", facebookToken));
}

Task<ResponseOf<LinkResponseDTO>> UsersApi::AppleSignIn(std::string appleToken)
{
    return Caught(_connection->Rpc<LinkResponseDTO>("apple_link", appleToken));
}
