#include "Framework/Bank/BankApi.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Bank/WalletRules.h"
#include "Framework/Network/IGameServerConnection.h"
#include "Framework/Time/IOnlineTime.h"
#include "Framework/Utility/AddCapped.h"

BankApi::BankApi(IGameServerConnection& connection, Topic<NeedWalletUpdate>& needWalletUpdate,
    Topic<DoneWalletUpdate>& doneWalletUpdate, UserWallet& userWallet, const BankDef& def,
    const IOnlineTime& onlineTime, const IsOffline& isOffline, const StorageApi& documents)
    : _connection(connection), _needWalletUpdate(needWalletUpdate), _doneWalletUpdate(doneWalletUpdate),
      _userWallet(userWallet), _def(def), _onlineTime(onlineTime), _isOffline(isOffline), _documents(documents)
{}

Task<ResponseOf<std::string>> BankApi::BundleSource(BundleSourceDTO dto)
{
    ResponseOf<std::string> response =
        co_await _connection.Rpc<std::string>("bundles_source", dto, {.ChangesWallet = true});
    if (response.IsSuccessful()) ShowDone(Direction::Source, {});
    co_return response;
}

Task<Response> BankApi::BundleReduceUnlockTime(ReduceTimeDTO dto)
{
    return CallForBundle("bundles_reduce_time", Serialization::Serialize(dto));
}

Task<Response> BankApi::CallForBundle(std::string procedure, std::string payload)
{
    Response response = co_await _connection.Rpc(std::move(procedure), payload, {.ChangesWallet = true});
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

// One that depends on something may be refused in ordinary play: another device has been faster.
Task<Response> BankApi::Change(Direction direction, BankItemsDTO items)
{
    const StorageApi::LastWrite* record = _documents.FindWrite(items.Record.Document);
    if (record) return Caught(CallOnceRecorded(direction, std::move(items), *record));
    const bool hasCondition = items.Condition.has_value();
    const Task<Response> call = CallForItems(direction, std::move(items));
    return hasCondition ? Caught(call) : call;
}

// When the server refuses the document that keeps account of this change, the change is not made either.
Task<Response> BankApi::CallOnceRecorded(Direction direction, BankItemsDTO items, StorageApi::LastWrite record)
{
    RequestStamp stamp;
    if (!record.IsRefused) stamp = Keep(direction, items, {.OnlyAfter = record.Stamp.Id});
    return Expect(direction, items.Items, SendOnceRecorded(direction, items, std::move(stamp), std::move(record.Call)));
}

Task<Response> BankApi::SendOnceRecorded(
    Direction direction, BankItemsDTO items, RequestStamp stamp, Task<Response> recording)
{
    const Response recorded = co_await Caught(std::move(recording));
    if (!recorded.IsSuccessful()) co_return recorded;
    co_return co_await Send(direction, items, std::move(stamp));
}

Task<Response> BankApi::SendSource(BankItemsDTO items, RequestStamp stamp)
{
    return CallForItems(Direction::Source, std::move(items), std::move(stamp));
}

Task<Response> BankApi::SendSink(BankItemsDTO items, RequestStamp stamp)
{
    return CallForItems(Direction::Sink, std::move(items), std::move(stamp));
}

// ---- purchases ----

// All that may be sent is kept before the first call. So the start after a kill goes on where this one ended.
Task<Response> BankApi::Exchange(BankItemsDTO price, BankItemsDTO goods, CallRepeater repeater)
{
    const bool hasGoods = !goods.Items.empty();
    const RequestStamp payment = Keep(Direction::Sink, price);
    const RequestStamp delivery = hasGoods ? Keep(Direction::Source, goods, {.OnlyAfter = payment.Id}) : RequestStamp();
    const RequestStamp refund = Keep(Direction::Source, price, {.OnlyAfter = payment.Id, .InsteadOf = delivery.Id});

    const Response paid = co_await Caught(CallForItems(Direction::Sink, price, payment, repeater));
    if (!paid.IsAnswered())
    {
        _connection.Drop(delivery);
        GiveBack(std::move(price), payment, refund).Forget();
    }
    else if (!hasGoods) _connection.Drop(refund);
    if (!paid.IsSuccessful() || !hasGoods) co_return paid;
    const Response delivered = co_await Caught(CallForItems(Direction::Source, goods, delivery, repeater));
    if (delivered.IsFault()) co_await CallForItems(Direction::Source, std::move(price), refund);
    if (delivered.IsAnswered()) co_return delivered;
    CallForItems(Direction::Source, std::move(goods), delivery).Forget();  // paid for, so they come whenever they can
    co_return paid;
}

// The player has given up, but the server may have taken the price, and only its answer was lost. So it is taken for
// certain, and given back.
Task<> BankApi::GiveBack(BankItemsDTO price, RequestStamp payment, RequestStamp refund)
{
    ++_userWallet.ChangesUnderWay;
    const Response paid = co_await Caught(Send(Direction::Sink, price, payment));
    if (paid.IsSuccessful()) co_await Caught(Send(Direction::Source, price, refund));
    --_userWallet.ChangesUnderWay;
    _needWalletUpdate.Publish();
}

// ---- calls ----

const char* BankApi::ProcedureOf(Direction direction)
{
    return direction == Direction::Source ? "generic_source" : "generic_sink";
}

RequestStamp BankApi::Keep(Direction direction, const BankItemsDTO& items, CallCondition condition)
{
    return _connection.Keep(ProcedureOf(direction), items, std::move(condition));
}

Task<Response> BankApi::CallForItems(Direction direction, BankItemsDTO items, RequestStamp stamp, CallRepeater repeater)
{
    return Expect(direction, items.Items, Send(direction, items, std::move(stamp), std::move(repeater)));
}

Task<Response> BankApi::Send(Direction direction, const BankItemsDTO& items, RequestStamp stamp, CallRepeater repeater)
{
    const bool isSilent = !repeater;  // the player goes on, and may spend at once what this brings
    const RpcOptions options{.Stamp = std::move(stamp),
        .Repeater = isSilent ? _connection.InSilence() : std::move(repeater),
        .ChangesWallet = true,
        .KeepsTurn = isSilent};
    return _connection.Rpc(ProcedureOf(direction), items, options);
}

Task<Response> BankApi::ResetProgress() { return _connection.Rpc("reset_progress"); }

// ---- the wallet ----

Task<Response> BankApi::Expect(Direction direction, std::vector<BankItem> items, Task<Response> call)
{
    Show(direction, items);
    ++_userWallet.ChangesUnderWay;
    const TaskStatus end = co_await call.Ended();
    --_userWallet.ChangesUnderWay;
    if (end == TaskStatus::Cancelled) co_return co_await call;
    const bool isMade = end == TaskStatus::Succeeded && (co_await call).IsSuccessful();
    if (!isMade) Show(direction == Direction::Source ? Direction::Sink : Direction::Source, items);
    ReadWallet();  // also when it was refused: another device may have spent what is shown here
    co_return co_await call;
}

// Plain sums, without capacities: the read that follows puts the server's amounts in their place.
void BankApi::Show(Direction direction, std::vector<BankItem> items)
{
    if (_isOffline) return;
    const int64_t now = _onlineTime.UtcNowOffset();
    if (direction == Direction::Sink) WalletRules::DropUnlimited(_userWallet, items, now);
    for (const BankItem& item : items)
    {
        const int32_t delta = direction == Direction::Source ? item.Value : -std::max(item.Value, -INT32_MAX);
        if (BankId::IsUnlimited(item.Id)) WalletRules::Source(_userWallet, _def, {&item, 1}, now);
        else _userWallet.Set(item.Id, AddCapped(_userWallet[item.Id], delta));
    }
    _doneWalletUpdate.Publish();
}

// The server has made this change through another operation, and would make it again if it were told.
void BankApi::ShowDone(Direction direction, const std::vector<BankItem>& items)
{
    Show(direction, items);
    ReadWallet();
}

void BankApi::ReadWallet()
{
    if (_isOffline) return;
    _userWallet.OutdateReads();
    _needWalletUpdate.Publish();
}
