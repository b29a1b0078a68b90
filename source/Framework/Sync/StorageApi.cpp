#include "Framework/Sync/StorageApi.h"
#include "Framework/Network/IGameServerConnection.h"
#include "Framework/Network/Protocol.h"
#include "Framework/Sync/ServerReads.h"

static std::string PayloadOf(const StorageObject& document, const std::string& basedOn)
{
    SetOnlineObjectDTO payload;
    payload.Value = &document;
    if (!basedOn.empty()) payload.Version = basedOn;
    return ToJson(payload);
}

const StorageApi::LastWrite* StorageApi::FindWrite(const std::string& documentId) const
{
    const auto last = _lastWrites.find(documentId);
    return last != _lastWrites.end() && last->second.Call.IsPending() ? &last->second : nullptr;
}

// The first write raises the document's number too: a read takes the server's copy only when its number is above the
// one in memory, which is 0 after a start.
Task<Response> StorageApi::Set(StorageObject& document, bool)
{
    LastWrite& write = _lastWrites[document.StorageId()];
    write.IsWaiting = write.IsWaiting && write.Call.IsPending();  // else it failed with what it waited for
    const Task<Response> earlier = write.Call.IsPending() ? write.Call : Task<Response>();
    if (!write.IsWaiting) write.BasedOn = earlier.IsPending() ? std::to_string(document.VersionNo) : document.Version;
    document.SetVersionNo();
    document.HasUnsent = true;
    write.Payload = PayloadOf(document, write.BasedOn);
    if (write.IsWaiting)
    {
        _connection.KeepAnew(write.Stamp, write.Payload);
        return write.Call;
    }
    const std::string earlierId = earlier.IsPending() ? write.Stamp.Id : std::string();
    const bool isLost = earlier.IsPending() && write.IsRefused;
    write.Stamp =
        isLost ? RequestStamp() : _connection.Keep(document.SetRPC(), write.Payload, {.OnlyAfter = earlierId});
    write.IsWaiting = true;
    return write.Call = WriteAfter(earlier, document);
}

Task<Response> StorageApi::WriteAfter(Task<Response> earlier, StorageObject& document)
{
    LastWrite& write = _lastWrites[document.StorageId()];
    Response response;
    if (earlier.IsPending()) response = co_await Caught(std::move(earlier));
    write.IsWaiting = write.IsRefused = false;
    if (IsOutdated(response)) co_return response;

    response = co_await Caught(Send(document, write.Payload, write.Stamp));
    write.IsRefused = IsOutdated(response);
    if (write.IsRefused)
    {
        co_await TakeServersCopy(document);
        co_return response;
    }
    if (!response.IsSuccessful()) document.HasUnsent = false;  // else no read would be taken any more
    response.ThrowIfFaulty();
    co_return response;
}

Task<Response> StorageApi::Write(StorageObject& document, RequestStamp stamp)
{
    return Send(document, PayloadOf(document, document.Version), std::move(stamp));
}

Task<Response> StorageApi::Send(StorageObject& document, std::string payload, RequestStamp stamp)
{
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
    const RpcOptions options{.Compress = document.Compress(), .Repeater = _connection.InSilence()};
    const auto answer = co_await Caught(_connection.Rpc<GetOnlineObjectDTO>(document.GetRPC(), options));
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
