#include "Framework/Sync/OnlineStorageSync.h"
#include "Engine/Base/Log.h"
#include "Framework/Network/IGameServerConnection.h"
#include "Framework/Sync/ServerReads.h"

Task<Response> OnlineStorageSync::Get(OnlineStorageObject& object)
{
    if (Response check = ServerReads::CheckReadable(object); !check.IsSuccessful()) co_return check;
    ServerReads::LoadingState state(object);
    if (!co_await _connection.EnsureSession()) co_return Response::OfflineError();
    try
    {
        const auto answer =
            co_await _connection.Rpc<GetOnlineObjectDTO>(object.GetRPC(), RpcOptions{object.Compress()});
        if (!answer.IsSuccessful()) co_return answer;
        if (!state.IsOvertaken()) ServerReads::Populate(answer, object);
        state.SetLoaded();
        object.PublishChanges();
        co_return answer;
    }
    catch (const ResponseException& error)
    {
        Log::Info("OnlineGetError: {0} {1}", object.GetRPC(), error.what());
        co_return Response::Error(error);
    }
}

Task<Response> OnlineStorageSync::Refuse(const char* why)
{
    throw std::logic_error(why);
    co_return Response();  // makes it the task that fails, and not the call
}
