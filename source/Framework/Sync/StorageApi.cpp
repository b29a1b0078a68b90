#include "Framework/Sync/StorageApi.h"
#include "Framework/Network/IGameServerConnection.h"
#include "Framework/Sync/ServerReads.h"

// A read takes the server's document only when its number is above the one in memory, which is 0 after a start. So a
// document that was never counted on would be written, but never read back.
Task<Response> StorageApi::Set(StorageObject& document, bool)
{
    document.SetVersionNo();
    return Write(document, {});
}

Task<Response> StorageApi::Write(StorageObject& document, RequestStamp stamp)
{
    SetOnlineObjectDTO payload;
    payload.Value = &document;
    if (!document.Version.empty()) payload.Version = document.Version;

    const RpcOptions options{
        .Compress = document.Compress(), .Stamp = std::move(stamp), .Repeater = _connection.InSilence()};
    const auto answer = co_await _connection.Rpc<GetOnlineObjectDTO>(document.SetRPC(), payload, options);
    if (!answer.IsSuccessful()) co_return answer;
    const uint64_t version = document.VersionNo;
    ServerReads::Populate(answer, document);
    // Another device has written a newer one, and an open merge board saves no move until it is drawn anew.
    if (document.VersionNo != version) _doneWalletUpdate.Publish();
    co_return answer;
}

Task<Response> StorageApi::Get(StorageObject& document)
{
    if (Response check = ServerReads::CheckReadable(document); !check.IsSuccessful()) co_return check;
    ServerReads::LoadingState state(document);
    if (!co_await _connection.EnsureSession()) co_return Response::OfflineError();
    const auto answer =
        co_await Caught(_connection.Rpc<GetOnlineObjectDTO>(document.GetRPC(), RpcOptions{document.Compress()}));
    if (!answer.IsSuccessful()) co_return answer;
    ServerReads::Populate(answer, document);
    state.SetLoaded();
    co_return answer;
}
