#include "Framework/Notification/NotificationApi.h"
#include "Framework/Network/IGameServerConnection.h"

Task<Response> NotificationApi::SendNotification(NotificationDTO dto)
{
    if (!co_await _connection->EnsureSession()) co_return Response::OfflineError();
    const Response response = co_await Caught(_connection->Rpc("notification_send", dto));
    co_return response.IsSuccessful() ? Response::Success() : response;
}
