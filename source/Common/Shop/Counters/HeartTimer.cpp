#include "Common/Shop/Counters/HeartTimer.h"
#include "Common/Menu/MenuMessages.h"
#include "Common/Menu/UnseenPrizes.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Common/Toolkit/TimeUtility.h"
#include "Engine/Scene/Scene.h"
#include "Framework/Bank/BankDef.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Time/IOnlineTime.h"

void HeartTimer::Created()
{
    _flights->Subscribe(Life(), [this](const RewardFlight& flight) {
        if (flight.Id != BankId::Heart && flight.Id != BankId::InfiniteHeart) return;
        _isHeldBack = flight.Step == RewardFlight::Phase::Start;
        Refresh();
    });
}

void HeartTimer::Update()
{
    constexpr uint64_t FramesBetweenRefreshes = 30;
    if (std::exchange(_isStale, false) || Owner().Loop().Frame() % FramesBetweenRefreshes == 0) Refresh();
}

void HeartTimer::Refresh()
{
    if (_isHeldBack) return;
    const auto heart = _bankDef->Currencies.find(BankId::Heart);
    if (heart == _bankDef->Currencies.end()) return;

    const int64_t now = _onlineTime->UtcNowOffset();
    const int capacity = BankUtility::GetMaxCapacity(heart->second, *_wallet, now);
    const int shown = std::max(0, std::min(GetHeart(*_wallet), capacity));
    SetHeart(shown);

    int64_t end = 0;
    _wallet->IsCurrencyInfinite(BankId::Heart, now, &end);
    end -= 60 * _unseenPrizes->AmountOf(BankId::InfiniteHeart);
    const bool isUnlimited = end > now;
    if (_infiniteIcon) _infiniteIcon->SetActive(isUnlimited);
    if (_txtHeart) _txtHeart->Owner().SetActive(!isUnlimited);

    if (!isUnlimited) end = GetNextAutoSourceTime(*_wallet, BankId::Heart);
    const bool isFull = !isUnlimited && shown >= capacity;
    _isStale = !isFull && end <= now;
    _txtHeartTimer->SetText(isFull ? _texts->GetText("Full") : GetTimeString(std::max<int64_t>(0, end - now)));
}

void HeartTimer::SetHeart(int count)
{
    if (_txtHeart) _txtHeart->SetText(_language->Number(count));
    if (std::exchange(_previousHeart, count) != count) _walletUpdates->Publish();
}

std::string HeartTimer::GetTimeString(int64_t seconds) const
{
    const bool isUnderAnHour = seconds < 3600;
    return _language->Digits(
        isUnderAnHour ? Format("{0}:{1:00}", seconds / 60, seconds % 60) : _timeUtility->GetTimeString(seconds, false));
}

void HeartTimer::Fields(FieldList& f) { f.FIELDS(_txtHeart, _txtHeartTimer, _infiniteIcon); }
