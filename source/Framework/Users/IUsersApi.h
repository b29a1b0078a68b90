#pragma once
#include "Framework/Network/Response.h"
#include "Framework/Users/UserRequests.h"

// Players' profiles, and the links of the own account to outside ones.
class IUsersApi
{
public:
    virtual ~IUsersApi() = default;

    virtual std::string GetUsername() const = 0;

    // An empty id or name, and the player's own, read MyProfile anew.
    virtual Task<ResponseOf<UserProfile>> GetProfileByUserId(std::string userId) = 0;  // throws the server's errors
    virtual Task<ResponseOf<UserProfile>> GetProfileByUsername(std::string username) = 0;
    // These two throw the server's errors. A change shows in MyProfile and MyTeam when the call returns.
    virtual Task<Response> ChangeProfile(ChangeProfileDTO dto) = 0;
    virtual Task<ResponseOf<UserHeadersDTO>> SearchUsers(std::string searchPattern, int32_t limit) = 0;

    // They change nothing on the device: keeping the custom id and switching accounts is up to the caller.
    virtual Task<ResponseOf<LinkResponseDTO>> GoogleSignIn(std::string googleId) = 0;
    virtual Task<ResponseOf<LinkResponseDTO>> FacebookSignIn(std::string facebookToken) = 0;
    virtual Task<ResponseOf<LinkResponseDTO>> AppleSignIn(std::string appleToken) = 0;
};
