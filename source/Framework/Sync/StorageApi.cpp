#include "Framework/Sync/StorageApi.h"
#include "Framework/Network/IGameServerConnection.h"
#include "Framework/Network/Protocol.h"
#include "Framework/Sync/ServerReads.h"

// A read takes the server's document only when its number is above the one in memory, which is 0 after a start. So a
// document that was never counted on would be written, but never read back.
Task<Response> StorageApi::Set(StorageObject& document, bool)
{
    document.SetVersionNo();
    const Task<Response> write = Write(document, {});
    document.Version = std::to_string(document.VersionNo);  // the next may leave before this one is answered
    const Response response = co_await Caught(write);
    document.HasUnsent = false;  // answers may overtake each other
    if (IsOutdated(response)) co_await TakeServersCopy(document);
    else response.ThrowIfFaulty();
    // A late answer names an older version, on which the next write would be refused as another device's.
    if (response.IsSuccessful()) document.Version = std::to_string(document.VersionNo);
    co_return response;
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
    document.HasUnsent = false;  // unless the answer is older
    Show(answer, document);
    co_return answer;
}

bool StorageApi::IsOutdated(const Response& write)
{
    return write.Exception && write.Exception->StatusCode == Protocol::ConflictStatus;
}

Task<Response> StorageApi::TakeServersCopy(StorageObject& document)
{
    const auto answer =
        co_await Caught(_connection.Rpc<GetOnlineObjectDTO>(document.GetRPC(), RpcOptions{document.Compress()}));
    if (!answer.IsSuccessful()) co_return answer;
    document.HasUnsent = false;
    document.VersionNo = 0;
    Show(answer, document);
    co_return answer;
}

// When another device has written a newer one, an open merge board saves no move until it is drawn anew.
void StorageApi::Show(const ResponseOf<GetOnlineObjectDTO>& answer, StorageObject& document)
{
    const uint64_t version = document.VersionNo;
    document.OutdateReads();
    ServerReads::Populate(answer, document);
    if (document.VersionNo != version) _doneWalletUpdate.Publish();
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
