#include "Framework/Sync/OnlineStorageSync.h"
#include "Engine/Base/Log.h"
#include "Framework/Network/IGameServerConnection.h"
#include "Framework/Network/Protocol.h"
#include "Framework/Sync/ServerReads.h"

// An older server lacks the game's newest documents. They stay on the device, and the game plays on.
static bool IsUnknownDocument(const OnlineStorageObject& object, const ResponseException& error)
{
    return dynamic_cast<const StorageObject*>(&object) && error.IsFault() &&
           error.StatusCode == Protocol::NotFoundStatus;
}

Task<Response> OnlineStorageSync::Get(OnlineStorageObject& object)
{
    if (Response check = ServerReads::CheckReadable(object); !check.IsSuccessful()) co_return check;
    ServerReads::LoadingState state(object);
    if (!co_await _connection->EnsureSession()) co_return Response::OfflineError();
    try
    {
        const auto answer =
            co_await _connection->Rpc<GetOnlineObjectDTO>(object.GetRPC(), RpcOptions{object.Compress()});
        if (!answer.IsSuccessful()) co_return answer;
        if (!state.IsOvertaken()) ServerReads::Populate(answer, object);
        state.SetLoaded();
        object.PublishChanges();
        co_return answer;
    }
    catch (const ResponseException& error)
    {
        Log::Info("OnlineGetError: {0} {1}", object.GetRPC(), error.what());
        if (!IsUnknownDocument(object, error)) co_return Response::Error(error);
        state.SetLoaded();
        co_return Response::Success();
    }
}

Task<Response> OnlineStorageSync::Refuse(const char* why)
{
    throw std::logic_error(why);
    co_return Response();  // makes it the task that fails, and not the call
}
