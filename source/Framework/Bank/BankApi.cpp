#include "Framework/Bank/BankApi.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Network/IGameServerConnection.h"
#include "Framework/Utility/AddCapped.h"

BankApi::BankApi(IGameServerConnection& connection, Topic<NeedWalletUpdate>& needWalletUpdate,
    Topic<DoneWalletUpdate>& doneWalletUpdate, UserWallet& userWallet, const IsOffline& isOffline)
    : _connection(connection), _needWalletUpdate(needWalletUpdate), _doneWalletUpdate(doneWalletUpdate),
      _userWallet(userWallet), _isOffline(isOffline)
{}

Task<ResponseOf<std::string>> BankApi::BundleSource(BundleSourceDTO dto)
{
    const auto turn = co_await _requestBlock.Lock();
    ResponseOf<std::string> response = co_await _connection.Rpc<std::string>("bundles_source", dto);
    CheckWallet(response);
    co_return response;
}

Task<Response> BankApi::BundleReduceUnlockTime(ReduceTimeDTO dto)
{
    return CallForBundle("bundles_reduce_time", Serialization::Serialize(dto));
}

Task<Response> BankApi::CallForBundle(std::string procedure, std::string payload)
{
    const auto turn = co_await _requestBlock.Lock();
    Response response = co_await _connection.Rpc(std::move(procedure), payload);
    CheckWallet(response);
    co_return response;
}

Task<Response> BankApi::Source(BankItemsDTO items, bool send)
{
    return send ? Send(Direction::Source, std::move(items)) : ShowDone(Direction::Source, std::move(items));
}

Task<Response> BankApi::Sink(BankItemsDTO items, bool send)
{
    return send ? Send(Direction::Sink, std::move(items)) : ShowDone(Direction::Sink, std::move(items));
}

// A change under a condition may be refused in ordinary play: the wallet shown here is behind the server's.
Task<Response> BankApi::Send(Direction direction, BankItemsDTO items)
{
    const bool hasCondition = items.Condition.has_value();
    const Task<Response> call = CallForItems(direction, std::move(items), {});
    return hasCondition ? Caught(call) : call;
}

// The server has made this change through another operation, and would make it again if it were told.
Task<Response> BankApi::ShowDone(Direction direction, BankItemsDTO items)
{
    CheckWallet(Response::Success(), items, direction);
    co_return Response::Success();
}

Task<Response> BankApi::SendSource(BankItemsDTO items, RequestStamp stamp)
{
    return CallForItems(Direction::Source, std::move(items), std::move(stamp));
}

Task<Response> BankApi::SendSink(BankItemsDTO items, RequestStamp stamp)
{
    return CallForItems(Direction::Sink, std::move(items), std::move(stamp));
}

// All that may be sent is kept before the first call. So the start after a kill goes on where this one ended.
Task<Response> BankApi::Exchange(BankItemsDTO price, BankItemsDTO goods)
{
    const RequestStamp payment = Keep(Direction::Sink, price);
    const RequestStamp delivery = Keep(Direction::Source, goods, {.OnlyAfter = payment.Id});
    const RequestStamp refund = Keep(Direction::Source, price, {.OnlyAfter = payment.Id, .InsteadOf = delivery.Id});

    const Response paid = co_await SendSink(price, payment);
    if (!paid.IsSuccessful()) co_return paid;
    const Response delivered = co_await Caught(SendSource(std::move(goods), delivery));
    if (!delivered.IsSuccessful()) co_await SendSource(std::move(price), refund);
    co_return delivered;
}

const char* BankApi::ProcedureOf(Direction direction)
{
    return direction == Direction::Source ? "generic_source" : "generic_sink";
}

RequestStamp BankApi::Keep(Direction direction, const BankItemsDTO& items, CallCondition condition)
{
    return _connection.Keep(ProcedureOf(direction), items, std::move(condition));
}

Task<Response> BankApi::CallForItems(Direction direction, BankItemsDTO items, RequestStamp stamp)
{
    if (stamp.Id.empty()) stamp = Keep(direction, items);  // before it waits for its turn
    const auto turn = co_await _requestBlock.Lock();
    const RpcOptions options{.Stamp = std::move(stamp), .MustArrive = true};
    ++_userWallet.ChangesUnderWay;
    const Task<Response> call = _connection.Rpc(ProcedureOf(direction), items, options);
    const TaskStatus end = co_await call.Ended();
    --_userWallet.ChangesUnderWay;
    if (end == TaskStatus::Succeeded) CheckWallet(co_await call, items, direction);
    // Refused: another device may have spent what is shown here.
    else if (end == TaskStatus::Failed && !_isOffline) _needWalletUpdate.Publish();
    co_return co_await call;
}

Task<Response> BankApi::ResetProgress() { return _connection.Rpc("reset_progress"); }

// Plain sums, without capacities or unlimited periods: the read that follows puts the server's amounts in their place.
void BankApi::CheckWallet(const Response& response, const BankItemsDTO& items, Direction direction)
{
    if (_isOffline || !response.IsSuccessful()) return;
    for (const BankItem& item : items.Items)
    {
        const int32_t delta = direction == Direction::Source ? item.Value : -std::max(item.Value, -INT32_MAX);
        _userWallet.Set(item.Id, AddCapped(_userWallet[item.Id], delta));
    }
    _userWallet.OutdateReads();
    _doneWalletUpdate.Publish();
    _needWalletUpdate.Publish();
}
