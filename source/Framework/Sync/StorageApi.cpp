#include "Framework/Sync/StorageApi.h"
#include "Engine/Tasks/Waits.h"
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

// The first write raises the document's number too: a read takes the server's copy only when its number is above the
// one in memory, which is 0 after a start.
Task<Response> StorageApi::Set(StorageObject& document, bool)
{
    UnansweredCalls& calls = _connection.Unanswered();
    const UnansweredCallPtr last = calls.FindLast(document.SetRPC());
    const bool isWaiting = last && !last->HasLeft;
    std::string& basedOn = _basedOn[document.StorageId()];
    if (!isWaiting) basedOn = last ? std::to_string(document.VersionNo) : document.Version;
    const bool isFollowing = std::exchange(document.HasUnsent, true);  // else it is based on what the server has given
    document.SetVersionNo();
    std::string payload = PayloadOf(document, basedOn);
    if (isWaiting)
    {
        last->Payload = std::move(payload);
        calls.Save();
        return last->Reaction;
    }
    const CallCondition condition{.OnlyAfter = last && isFollowing ? last->Stamp.Id : ""};
    const UnansweredCallPtr write = _connection.Change({document.SetRPC(), std::move(payload), {}, condition});
    return write->Reaction = Finish(_connection.Deserialized<GetOnlineObjectDTO>(write->Answer->Wait()), document);
}

// What is changed until the server's copy is here waits behind the refused write, and is refused with it.
Task<Response> StorageApi::Finish(Task<Answer> write, StorageObject& document)
{
    const Response response = co_await Take(std::move(write), document);
    if (!IsOutdated(response))
    {
        if (!response.IsSuccessful()) document.HasUnsent = false;  // else no read would be taken any more
        response.ThrowUnlessOffline();
        co_return response;
    }
    Response taken;
    if (document.HasUnsent) taken = co_await TakeServersCopy(document);
    for (; !taken.IsAnswered(); taken = co_await TakeServersCopy(document)) co_await _connection.Unanswered().Rest();
    co_return response;
}

Task<Response> StorageApi::Write(StorageObject& document, RequestStamp stamp)
{
    const RpcOptions options{.Stamp = std::move(stamp)};
    const std::string payload = PayloadOf(document, document.Version);
    return Take(_connection.Rpc<GetOnlineObjectDTO>(document.SetRPC(), payload, options), document);
}

Task<Response> StorageApi::Take(Task<Answer> write, StorageObject& document)
{
    const Answer answer = co_await write;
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
