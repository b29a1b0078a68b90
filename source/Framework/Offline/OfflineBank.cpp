#include "Framework/Offline/OfflineBank.h"
#include "Framework/Bank/BankApi.h"
#include "Framework/Bank/WalletRules.h"
#include "Framework/Users/MyProfile.h"

void OfflineBank::FailForBundles() { throw std::logic_error("Bundles are not implemented for offline bank"); }

// A request is queued before its change is announced: a listener may make the next one.
Task<Response> OfflineBank::Source(BankItemsDTO items, bool send)
{
    AddToWallet(items);
    if (send) EnqueueRequest(items, "Source");
    else Save();
    AnnounceChange();
    co_return Response::Success();
}

Task<Response> OfflineBank::Sink(BankItemsDTO items, bool send)
{
    // What is free now must not be charged when the server hears of it, after the unlimited period.
    WalletRules::DropUnlimited(*_userWallet, items.Items, _onlineTime->UtcNowOffset());
    Response response = TakeFromWallet(items);
    if (!response.IsSuccessful()) co_return response;
    if (send) EnqueueRequest(items, "Sink");
    else Save();
    AnnounceChange();
    co_return response;
}

Task<Response> OfflineBank::Exchange(BankItemsDTO price, BankItemsDTO goods, CallRepeater repeater)
{
    if (!repeater) return ExchangeNow(std::move(price), std::move(goods));
    return repeater([this, price, goods] { return ExchangeNow(price, goods); });
}

// Both are made in this frame, which is saved whole. The server may refuse the price when another device has spent it.
Task<Response> OfflineBank::ExchangeNow(BankItemsDTO price, BankItemsDTO goods)
{
    WalletRules::DropUnlimited(*_userWallet, price.Items, _onlineTime->UtcNowOffset());
    Response payment = TakeFromWallet(price);
    if (!payment.IsSuccessful()) co_return payment;
    AddToWallet(goods);
    const std::string paymentId = EnqueueRequest(price, "Sink");
    if (!goods.Items.empty()) EnqueueRequest(goods, "Source", paymentId);
    AnnounceChange();
    co_return payment;
}

void OfflineBank::SourceNoSend(const BankItemsDTO& items)
{
    AddToWallet(items);
    AnnounceChange();
}

Response OfflineBank::SinkNoSend(const BankItemsDTO& items)
{
    Response response = TakeFromWallet(items);
    if (response.IsSuccessful()) AnnounceChange();
    return response;
}

// The server begins each change with the refills that are due. The ticker may not have come to them yet, and would
// then give back a heart that is taken now.
void OfflineBank::RefillWhatIsDue()
{
    if (!_userWallet->NextAutoSourceTimes().empty())
        WalletRules::RefillAll(*_userWallet, *_def, _onlineTime->UtcNowOffset());
}

void OfflineBank::AddToWallet(const BankItemsDTO& items)
{
    RefillWhatIsDue();
    WalletRules::Source(*_userWallet, *_def, items.Items, _onlineTime->UtcNowOffset());
}

Response OfflineBank::TakeFromWallet(const BankItemsDTO& items)
{
    RefillWhatIsDue();
    try
    {
        WalletRules::Sink(*_userWallet, *_def, items.Items, _onlineTime->UtcNowOffset());
        return Response::Success();
    }
    catch (const RuleViolation& refusal)
    {
        return Response::Error(ResponseException(refusal.what()));
    }
}

// The change stands, so a listener that fails must not make the caller think otherwise and withhold what was paid for.
void OfflineBank::AnnounceChange()
{
    try
    {
        RefillCollectibles();
        _doneWalletUpdate->Publish();
    }
    catch (const std::exception& error)
    {
        Log::Exception(error, "announcing a change of the wallet");
    }
}

void OfflineBank::RefillCollectibles()
{
    UserProfile* profile = _userProfile->Profile();
    if (!profile) return Log::Error("UserProfile or UserWallet is null");
    profile->Collectibles = WalletRules::Collectibles(*_userWallet, *_def);
    _doneUserUpdate->Publish();
}

Task<Response> OfflineBank::ResetProgress()
{
    Response response = co_await _online->ResetProgress();
    if (!response.IsSuccessful()) co_return response;
    WalletRules::ResetProgress(*_userWallet);
    RefillCollectibles();
    co_return Response::Success();
}

Task<Response> OfflineBank::SendRequestToServer(PendingOfflineRequest request)
{
    if (request.Func == "Source") return _online->SendSource(Convert<BankItemsDTO>(request), request.Stamp);
    if (request.Func == "Sink") return _online->SendSink(Convert<BankItemsDTO>(request), request.Stamp);
    if (request.Func == "ResetProgress") return _online->ResetProgress();
    FailUnknown(request);
}
