#pragma once
#include "Engine/Services/Service.h"
#include "Engine/Services/Topic.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Users/IUsersApi.h"

class IGameServerConnection;
class IStorageSync;
class MyProfile;
class MyTeam;

class UsersApi : public Object, public IUsersApi
{
public:
    struct GetUserProfileDTO
    {
        UserProfile Profile;
        void Fields(FieldList& f) { f("Profile", Profile); }
    };

    std::string GetUsername() const override;
    Task<ResponseOf<UserProfile>> GetProfileByUserId(std::string userId) override;
    Task<ResponseOf<UserProfile>> GetProfileByUsername(std::string username) override;
    Task<Response> ChangeProfile(ChangeProfileDTO dto) override;
    Task<ResponseOf<UserHeadersDTO>> SearchUsers(std::string searchPattern, int32_t limit) override;
    Task<ResponseOf<LinkResponseDTO>> GoogleSignIn(std::string googleId) override;
    Task<ResponseOf<LinkResponseDTO>> FacebookSignIn(std::string facebookToken) override;
    Task<ResponseOf<LinkResponseDTO>> AppleSignIn(std::string appleToken) override;

private:
    Task<ResponseOf<UserProfile>> GetOwnProfile();
    Task<ResponseOf<UserProfile>> GetOtherProfile(std::string procedure, std::string player);

    Service<IGameServerConnection> _connection;
    Service<IStorageSync> _sync;
    Service<MyProfile> _myProfile;
    Service<Topic<DoneUserUpdate>> _doneUserUpdate;
    Service<MyTeam> _myTeam;
    Service<Topic<DoneTeamUpdate>> _doneTeamUpdate;
};
