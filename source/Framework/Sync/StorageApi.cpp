#include "Framework/Sync/StorageApi.h"
#include "Engine/Base/ParseNumber.h"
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
    UnansweredCalls& calls = _connection->Unanswered();
    const UnansweredCallPtr last = calls.FindLast(document.SetRPC());
    const bool isWaiting = last && !last->HasLeft;
    std::string& basedOn = _basedOn[document.StorageId()];
    if (!isWaiting) basedOn = last ? std::to_string(document.VersionNo) : document.Version;
    document.SetVersionNo();
    document.HasUnsent = true;
    std::string payload = PayloadOf(document, basedOn);
    if (isWaiting)
    {
        last->Payload = std::move(payload);
        calls.Save();
        return last->Reaction;
    }
    const CallCondition condition{.OnlyAfter = last ? last->Stamp.Id : ""};
    const UnansweredCallPtr write = _connection->Change({document.SetRPC(), std::move(payload), {}, condition});
    return write->Reaction = Finish(_connection->Deserialized<GetOnlineObjectDTO>(write->Answer->Wait()), document);
}

// What was refused stays on the device, but no longer keeps a read from taking what another device writes.
static void GoBackToServersNumber(StorageObject& document)
{
    document.HasUnsent = false;
    document.VersionNo = ParseNumber<uint64_t>(document.Version).value_or(0);
}

// What is changed until the server's copy is here waits behind the refused write, and is refused with it.
Task<Response> StorageApi::Finish(Task<Answer> write, StorageObject& document)
{
    const Response response = co_await Take(std::move(write), document);
    UnansweredCalls& calls = _connection->Unanswered();
    const std::function<void()> dropChanges = [&calls, response] { calls.SettleAnswered(response); };
    if (IsOutdated(response))
    {
        while (calls.IsReacting() && !(co_await TakeServersCopy(document, dropChanges)).IsAnswered())
            co_await calls.Rest();
        co_return response;
    }
    const UnansweredCallPtr last = calls.FindLast(document.SetRPC());
    if (!response.IsSuccessful() && (!last || last->Answer->IsDone())) GoBackToServersNumber(document);
    response.ThrowUnlessOffline();
    co_return response;
}

Task<Response> StorageApi::Write(StorageObject& document, RequestStamp stamp)
{
    const RpcOptions options{.Stamp = std::move(stamp)};
    const std::string payload = PayloadOf(document, document.Version);
    return Take(_connection->Rpc<GetOnlineObjectDTO>(document.SetRPC(), payload, options), document);
}

// When another device has written a newer one, an open merge board saves no move until it is drawn anew.
Task<Response> StorageApi::Take(Task<Answer> write, StorageObject& document)
{
    const Answer answer = co_await write;
    if (!answer.IsSuccessful()) co_return answer;
    const uint64_t version = document.VersionNo;
    document.HasUnsent = false;  // unless the answer is older
    document.OutdateReads();
    ServerReads::Populate(answer, document);
    if (document.VersionNo != version) _doneWalletUpdate->Publish();
    co_return answer;
}

bool StorageApi::IsOutdated(const Response& write)
{
    return write.Exception && write.Exception->StatusCode == Protocol::ConflictStatus;
}

Task<Response> StorageApi::TakeServersCopy(StorageObject& document, std::function<void()> dropChanges)
{
    const auto answer =
        co_await Caught(_connection->Rpc<GetOnlineObjectDTO>(document.GetRPC(), RpcOptions{document.Compress()}));
    if (!answer.IsSuccessful()) co_return answer;
    document.HasUnsent = false;
    document.VersionNo = 0;
    document.OutdateReads();
    ServerReads::Populate(answer, document);
    dropChanges();  // before anybody hears of the new copy, and changes it
    _doneWalletUpdate->Publish();
    co_return answer;
}

Task<Response> StorageApi::Get(StorageObject& document)
{
    if (Response check = ServerReads::CheckReadable(document); !check.IsSuccessful()) co_return check;
    ServerReads::LoadingState state(document);
    if (!co_await _connection->EnsureSession()) co_return Response::OfflineError();
    const auto answer =
        co_await Caught(_connection->Rpc<GetOnlineObjectDTO>(document.GetRPC(), RpcOptions{document.Compress()}));
    if (!answer.IsSuccessful()) co_return answer;
    ServerReads::Populate(answer, document);
    state.SetLoaded();
    co_return answer;
}
