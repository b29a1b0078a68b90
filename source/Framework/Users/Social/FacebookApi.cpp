#include "Framework/Users/Social/FacebookApi.h"
#include "Framework/Network/GameServerClient.h"
#include "Framework/Network/IGameServerConnection.h"

Task<Response> FacebookApi::LinkWithFacebook(std::string token)
{
    return RepeatWhileRejected(
        [this, token](SessionPtr session) { return _connection->Client().LinkSocial(session, token, false); });
}

Task<Response> FacebookApi::ImportFriends(std::string token)
{
    return RepeatWhileRejected(
        [this, token](SessionPtr session) { return _connection->Client().ImportSocialFriends(session, token, true); });
}

Task<Response> FacebookApi::RepeatWhileRejected(std::function<Task<>(SessionPtr)> request)
{
    for (int repeats = 0;; ++repeats)
    {
        const SessionPtr used = _connection->Session();
        const Response response = co_await Caught(request(used));
        if (response.IsSuccessful() || !_connection->CheckInvalidAuth(*response.Exception, used)) co_return response;
        if (repeats == IGameServerConnection::MaxRepeats) co_return response;
        if (!co_await _connection->EnsureSession()) co_return Response::OfflineError();
    }
}
