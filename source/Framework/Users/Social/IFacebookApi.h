#pragma once
#include "Framework/Network/Response.h"

// Ties the player's account to one of the social network, by its access token.
class IFacebookApi
{
public:
    virtual ~IFacebookApi() = default;
    virtual Task<Response> LinkWithFacebook(std::string token) = 0;
    virtual Task<Response> ImportFriends(std::string token) = 0;  // in place of the friends so far
};
