#pragma once
#include "Engine/Services/Service.h"
#include "Framework/Network/PlayerSession.h"
#include "Framework/Users/Social/IFacebookApi.h"

class IGameServerConnection;

class FacebookApi : public Object, public IFacebookApi
{
public:
    Task<Response> LinkWithFacebook(std::string token) override;
    Task<Response> ImportFriends(std::string token) override;

private:
    Task<Response> RepeatWhileRejected(std::function<Task<>(SessionPtr)> request);

    Service<IGameServerConnection> _connection;
};
