#include "Common/Progress/ZestlePassLogic.h"
#include "Common/Network/NetworkCaller.h"
#include "Common/Toolkit/BankItemExtension.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/SetAmount.h"
#include "Framework/Sync/IStorageApi.h"
#include "Framework/Sync/IStorageSync.h"
#include "Framework/Teams/ITeamManager.h"
#include "Framework/Time/IOnlineTime.h"
#include "Framework/Users/IUsersApi.h"
#include "Framework/Users/MyProfile.h"

// The wallet's counters of hours since 1970.
constexpr const char* EnterHourId = "ZestlePassTs";
constexpr const char* BuyHourId = "ZestlePassBuyTs";

static std::chrono::year_month SeasonOf(int64_t ts)
{
    const std::chrono::year_month_day day(floor<std::chrono::days>(std::chrono::sys_seconds(std::chrono::seconds(ts))));
    return day.year() / day.month();
}

// ---- the season ----

int64_t ZestlePassLogic::GetZestlePassEndTs() const { return GetZestlePassEndTs(_onlineTime->UtcNowOffset()); }

int64_t ZestlePassLogic::GetZestlePassEndTs(int64_t activeTs) const
{
    using namespace std::chrono;
    return sys_seconds(sys_days((SeasonOf(activeTs) + months(1)) / 1) + 8h + 30min).time_since_epoch().count();
}

bool ZestlePassLogic::IsZestlePassActive() const { return IsZestlePassActive(_onlineTime->UtcNowOffset()); }
bool ZestlePassLogic::IsZestlePassActive(int64_t enterTs) const
{
    const int64_t bought = GetZestlePassBuyTs();  // 0, in January 1970: never, though a device without a date is there
    return bought > 0 && SeasonOf(bought) == SeasonOf(enterTs);
}
bool ZestlePassLogic::CanBuyZestlePass() const
{
    return (*_userWallet)[BankId::Level] >= _zestlePassDef->UnlockLevel && !IsZestlePassActive();
}

int64_t ZestlePassLogic::GetZestlePassBuyTs() const
{
    return IOnlineTime::ConvertToUnixTimeSeconds((*_userWallet)[BuyHourId]);
}
int64_t ZestlePassLogic::GetZestlePassEnterTs() const
{
    const int32_t hour = (*_userWallet)[EnterHourId];
    // Stored while the clock ran ahead. Until that month came again, no season would be settled.
    const bool liesAhead = hour > IOnlineTime::ConvertToUnixTimeHours(_onlineTime->UtcNowOffset()) + 1;
    return liesAhead ? 0 : IOnlineTime::ConvertToUnixTimeSeconds(hour);
}
void ZestlePassLogic::SetZestlePassBuyTs() { StoreHour(BuyHourId, "buy_zestle_pass"); }
void ZestlePassLogic::SetZestlePassEnterTs() { StoreHour(EnterHourId, "enter_zestle_pass"); }

void ZestlePassLogic::StoreHour(const std::string& counter, const char* reason)
{
    const int32_t hour = IOnlineTime::ConvertToUnixTimeHours(_onlineTime->UtcNowOffset());
    if (hour != (*_userWallet)[counter]) SetAmount(*_bankApi, *_userWallet, counter, hour, ReasonMeta(reason)).Forget();
}

// ---- the ladder ----

int ZestlePassLogic::Keys() const { return (*_userWallet)[BankId::Key]; }

int ZestlePassLogic::GetPassedStepCount(int key) const
{
    int passed = 0;
    int64_t left = key;
    for (const ZestlePassStep& step : _zestlePassDef->ZestlePassSteps)
    {
        if ((left -= step.Key) < 0) break;
        ++passed;
    }
    return passed;
}

int ZestlePassLogic::GetStepIndex(int key) const
{
    return std::min(GetPassedStepCount(key), int(_zestlePassDef->ZestlePassSteps.size()) - 1);
}

ZestlePassLogic::StepProgress ZestlePassLogic::GetStepProgress(int key, int stepIndex) const
{
    if (size_t(stepIndex) >= _zestlePassDef->ZestlePassSteps.size()) return {};
    const int needed = std::max(0, _zestlePassDef->ZestlePassSteps[size_t(stepIndex)].Key);
    return {std::clamp(std::max(0, key) - GetTotalKeysBeforeStepIndex(stepIndex), 0, needed), needed};
}

int ZestlePassLogic::GetTotalKeysBeforeStepIndex(int stepIndex) const
{
    const auto& steps = _zestlePassDef->ZestlePassSteps;
    int keys = 0;
    for (int i = 0; i < std::min(stepIndex, int(steps.size())); ++i) keys += steps[size_t(i)].Key;
    return keys;
}

std::vector<const ZestlePassStepPrize*> ZestlePassLogic::ReadyPrizes(int key, bool isActive) const
{
    std::vector<const ZestlePassStepPrize*> ready;
    for (int i = 0, passed = GetPassedStepCount(key); i < passed; ++i)
    {
        const ZestlePassStep& step = _zestlePassDef->ZestlePassSteps[size_t(i)];
        if (!_zestlePassData->IsNormalPrizeClaimed(i)) ready.push_back(&step.NormalPrize);
        if (isActive && !_zestlePassData->IsZestlePrizeClaimed(i)) ready.push_back(&step.ZestlePrize);
    }
    return ready;
}

std::vector<BankItem> ZestlePassLogic::GetZestlePassReadyItems(bool isZestlePassActive) const
{
    std::vector<BankItem> totals;
    for (const ZestlePassStepPrize* prize : ReadyPrizes(Keys(), isZestlePassActive))
        BankItemExtension::AddByIds(totals, prize->Prizes);
    return totals;
}

// ---- activation ----

Task<bool> ZestlePassLogic::ActivateZestlePass()
{
    if (!_activation || !_activation->IsPending()) _activation = Activate();
    return *_activation;
}

Task<bool> ZestlePassLogic::Activate()
{
    if (_zestlePassData->IsZestlePrizeClaimed(0)) co_return true;
    const Response synced =
        co_await _networkCaller->Invoke([this] { return _onlineTime->SyncTime(); }, ConnectionType::ForceRetryCancel);
    if (!synced.IsSuccessful()) co_return false;
    const int64_t end = GetZestlePassEndTs();
    const int32_t endHour = IOnlineTime::ConvertToUnixTimeHours(end);
    if (!co_await MakeAvatarShiny(endHour)) co_return false;

    // A negative length sets the end instead of adding to it. A minute of unlimited hearts fills them to their new
    // capacity; it is taken back after the chest, unless the player had unlimited hearts before.
    const int64_t now = _onlineTime->UtcNowOffset();
    const bool hadUnlimitedHearts = _userWallet->IsCurrencyInfinite(BankId::Heart, now);
    const std::vector<BankItem> perks{{"InfiniteZestlePass", -int32_t((end - now) / 60)}, {BankId::InfiniteHeart, 1}};
    _bankApi->Source(perks).Forget();
    _teamManager->SendUserActivateZestlePass(std::to_string(endHour)).Forget();
    _zestlePassData->SetZestlePrizeClaimed(0);
    _storageApi->Set(*_zestlePassData, true).Forget();
    _activated->Publish();

    Ref<ZestlePassChestDialog> chest = co_await _zestlePassChest->Create();
    co_await chest->ShowChest();
    if (!hadUnlimitedHearts) _bankApi->Source(BankItem{BankId::InfiniteHeart, 0}).Forget();
    co_return true;
}

Task<bool> ZestlePassLogic::MakeAvatarShiny(int32_t untilHour)
{
    if (!_profile->Profile()) co_return false;
    AvatarData avatar = _profile->Profile()->Avatar();
    avatar.Style = Style::Shiny;
    avatar.StyleExpireTs = untilHour;
    _profile->Profile()->SetAvatar(avatar);

    ChangeProfileDTO change;
    change.DisplayName = _profile->Profile()->DisplayName;
    change.SetAvatar(avatar);
    const Response changed = co_await _networkCaller->Invoke(
        [this, change] { return Caught(_usersApi->ChangeProfile(change)); }, ConnectionType::ForceRetryCancel);
    if (changed.IsSuccessful()) _sync->Save(*_profile).Forget();
    co_return changed.IsSuccessful();
}
