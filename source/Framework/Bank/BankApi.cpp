#include "Framework/Bank/BankApi.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Bank/WalletRules.h"
#include "Framework/Network/IGameServerConnection.h"
#include "Framework/Time/IOnlineTime.h"
#include "Framework/Utility/AddCapped.h"

Task<ResponseOf<std::string>> BankApi::BundleSource(BundleSourceDTO dto)
{
    ResponseOf<std::string> response =
        co_await _connection->Rpc<std::string>("bundles_source", dto, {.Mode = CallMode::InTurn});
    if (response.IsSuccessful()) ShowDone(Direction::Source, {});
    co_return response;
}

Task<Response> BankApi::BundleReduceUnlockTime(ReduceTimeDTO dto)
{
    return CallForBundle("bundles_reduce_time", Serialization::Serialize(dto));
}

Task<Response> BankApi::CallForBundle(std::string procedure, std::string payload)
{
    Response response = co_await _connection->Rpc(std::move(procedure), payload, {.Mode = CallMode::InTurn});
    if (response.IsSuccessful()) ShowDone(Direction::Source, {});
    co_return response;
}

Task<Response> BankApi::Source(BankItemsDTO items, bool send)
{
    if (send) co_return co_await Change(Direction::Source, std::move(items));
    ShowDone(Direction::Source, items.Items);
    co_return Response::Success();
}

Task<Response> BankApi::Sink(BankItemsDTO items, bool send)
{
    if (send) co_return co_await Change(Direction::Sink, std::move(items));
    ShowDone(Direction::Sink, items.Items);
    co_return Response::Success();
}

static const char* ProcedureOf(BankApi::Direction direction)
{
    return direction == BankApi::Direction::Source ? "generic_source" : "generic_sink";
}

UnansweredCallPtr BankApi::Ask(Direction direction, const BankItemsDTO& items, CallCondition condition)
{
    return _connection->Change({ProcedureOf(direction), Serialization::Serialize(items), {}, std::move(condition)});
}

// What a document keeps account of is not made when the server refuses the document. Whatever depends on something may
// be refused in ordinary play: another device has been faster.
Task<Response> BankApi::Change(Direction direction, BankItemsDTO items)
{
    const auto record = _connection->Unanswered().FindLast(StorageObject::SetRPC(items.Record.Document));
    const auto change = Ask(direction, items, {.OnlyAfter = record ? record->Stamp.Id : ""});
    const Response response = co_await Expect(direction, items.Items, change->Answer->Wait());
    if (!record && !items.Condition) response.ThrowUnlessOffline();
    co_return response;
}

Task<Response> BankApi::SendSource(BankItemsDTO items, RequestStamp stamp)
{
    return _connection->Rpc(ProcedureOf(Direction::Source), items, {.Stamp = std::move(stamp)});
}

Task<Response> BankApi::SendSink(BankItemsDTO items, RequestStamp stamp)
{
    return _connection->Rpc(ProcedureOf(Direction::Sink), items, {.Stamp = std::move(stamp)});
}

// All that may be sent is kept before the first call. So the start after a kill goes on where this one ended. What
// follows the payment waits until the player has heard of it. Who gives up may have paid, and gets the price back.
Task<Response> BankApi::Exchange(BankItemsDTO price, BankItemsDTO goods, CallRepeater repeater)
{
    UnansweredCalls& calls = _connection->Unanswered();
    const auto payment = Ask(Direction::Sink, price);
    const std::string id = payment->Stamp.Id;
    const auto delivery = goods.Items.empty() ? nullptr : Ask(Direction::Source, goods, {.OnlyAfter = id});
    const auto refund =
        Ask(Direction::Source, price, {.OnlyAfter = id, .InsteadOf = delivery ? delivery->Stamp.Id : ""});
    const Task<Response> paying = payment->Answer->Wait();
    payment->Reaction = repeater ? repeater([&calls, paying] { return calls.AnswerOrFailure(paying); }) : paying;

    const Response paid = co_await Expect(Direction::Sink, price.Items, payment->Reaction);
    if (!paid.IsAnswered())
    {
        if (delivery) calls.Drop(delivery);
        Expect(Direction::Source, {}, refund->Answer->Wait()).Forget();
        co_return paid;
    }
    if (!delivery) calls.Drop(refund);
    if (!delivery || !paid.IsSuccessful()) co_return paid;

    const Task<Response> delivering = Expect(Direction::Source, goods.Items, delivery->Answer->Wait());
    if (!repeater)  // the wallet shows the goods already
    {
        Expect(Direction::Source, {}, refund->Answer->Wait()).Forget();
        co_return paid;
    }
    const Response delivered = co_await repeater([&calls, delivering] { return calls.AnswerOrFailure(delivering); });
    if (delivered.IsFault()) co_await Expect(Direction::Source, price.Items, refund->Answer->Wait());
    co_return delivered.IsAnswered() ? delivered : paid;  // paid for, so they come whenever they can
}

Task<Response> BankApi::ResetProgress() { return _connection->Rpc("reset_progress"); }

// ---- the wallet ----

Task<Response> BankApi::Expect(Direction direction, std::vector<BankItem> items, Task<Response> call)
{
    Show(direction, items);
    ++_userWallet->ChangesUnderWay;
    const TaskStatus end = co_await call.Ended();
    --_userWallet->ChangesUnderWay;
    if (end == TaskStatus::Cancelled) co_return co_await call;
    const bool isMade = end == TaskStatus::Succeeded && (co_await call).IsSuccessful();
    if (!isMade) Show(direction == Direction::Source ? Direction::Sink : Direction::Source, items);
    ReadWallet();  // also when it was refused: another device may have spent what is shown here
    co_return co_await call;
}

// Plain sums, without capacities: the read that follows puts the server's amounts in their place.
void BankApi::Show(Direction direction, std::vector<BankItem> items)
{
    if (*_isOffline) return;
    const int64_t now = _onlineTime->UtcNowOffset();
    if (direction == Direction::Sink) WalletRules::DropUnlimited(*_userWallet, items, now);
    for (const BankItem& item : items)
    {
        const int32_t delta = direction == Direction::Source ? item.Value : -std::max(item.Value, -INT32_MAX);
        if (BankId::IsUnlimited(item.Id)) WalletRules::Source(*_userWallet, *_def, {&item, 1}, now);
        else _userWallet->Set(item.Id, AddCapped((*_userWallet)[item.Id], delta));
    }
    _doneWalletUpdate->Publish();
}

// The server has made this change through another operation, and would make it again if it were told.
void BankApi::ShowDone(Direction direction, const std::vector<BankItem>& items)
{
    Show(direction, items);
    ReadWallet();
}

void BankApi::ReadWallet()
{
    if (*_isOffline) return;
    _userWallet->OutdateReads();
    _needWalletUpdate->Publish();
}
