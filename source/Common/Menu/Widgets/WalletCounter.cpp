#include "Common/Menu/Widgets/WalletCounter.h"

#include "Common/Menu/MenuMessages.h"
#include "Common/Menu/UnseenPrizes.h"
#include "Common/Text/Language.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Scene/Scene.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Storage/StorageTopics.h"

#include <climits>

void WalletCounter::Created()
{
    _walletUpdates->Subscribe(Life(), [this](const DoneWalletUpdate&) { Refresh(); });
    _language->Changed.Subscribe(Life(), [this](const LanguageChanged&) { Refresh(); });
    _flights->Subscribe(Life(), [this](const RewardFlight& flight) { OnRewardFlight(flight); });
    Refresh();
}

void WalletCounter::SetCurrency(std::string id)
{
    if (id == _currency) return;
    _currency = std::move(id);
    Release();
}

void WalletCounter::HoldBack(int64_t amount)
{
    _isHeldBack = true;
    Show(Seen() - amount);
}

void WalletCounter::Release()
{
    _isHeldBack = false;
    Refresh();
}

void WalletCounter::OnRewardFlight(const RewardFlight& flight)
{
    if (flight.Id != _currency) return;
    if (flight.Step == RewardFlight::Phase::Start) HoldBack(flight.Amount);
    else if (flight.Step == RewardFlight::Phase::End) Release();
    else if (_isHeldBack) Show(_shown + flight.Amount);
}

void WalletCounter::Refresh() { Show(_isHeldBack ? _shown : Seen()); }

int64_t WalletCounter::Seen() const { return (*_wallet)[_currency] - _unseenPrizes->AmountOf(_currency); }

void WalletCounter::Show(int64_t amount)
{
    const int before = std::exchange(_shown, int(std::clamp<int64_t>(amount, 0, INT_MAX)));
    if (_label) _label->SetText(_language->Number(_shown));
    if (_hiddenAtZero) _hiddenAtZero->SetActive(_shown > 0);
    if (_shown != before) Changed.Publish(_shown);
}

void WalletCounter::Fields(FieldList& f)
{
    f.FIELDS(_label, _hiddenAtZero);
    f("Currency", _currency);
}
