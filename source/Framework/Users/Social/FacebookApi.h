#pragma once
#include "Framework/Network/PlayerSession.h"
#include "Framework/Users/Social/IFacebookApi.h"

class IGameServerConnection;

class FacebookApi : public Object, public IFacebookApi
{
public:
    explicit FacebookApi(IGameServerConnection& connection) : _connection(connection) {}

    Task<Response> LinkWithFacebook(std::string token) override;
    Task<Response> ImportFriends(std::string token) override;

private:
    Task<Response> RepeatWhileRejected(std::function<Task<>(SessionPtr)> request);

    IGameServerConnection& _connection;
};
