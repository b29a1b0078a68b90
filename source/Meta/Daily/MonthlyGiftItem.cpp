#include "Meta/Daily/MonthlyGiftItem.h"

#include "Common/Text/Scrivo.h"
#include "Engine/Interface/Button.h"
#include "Engine/Motion/Timeline.h"
#include "Engine/Tasks/Waits.h"
#include "Meta/Rewards/Chest/TournamentGiftPanel.h"

void MonthlyGiftItem::Created()
{
    _txtDayNo->SetText(std::to_string(_dayNo));
    _btnShowGift->AddListener([this] { ShowGiftPanel(); }, Life());
}

Task<> MonthlyGiftItem::SetItemData(std::vector<BankItem> rewards, DailyRewardState state, bool showAnim)
{
    _rewards = std::move(rewards);
    _state = state;
    _readyPanel->SetActive(false);
    _claimedPanel->SetActive(state == DailyRewardState::Claimed);
    if (showAnim) _claimAnim->Play();
    if (state != DailyRewardState::Ready) co_return;

    co_await Delay(1, Life());  // until the bar has reached it
    _readyPanel->SetActive(_state == DailyRewardState::Ready);
}

void MonthlyGiftItem::ShowGiftPanel() { TournamentGiftPanel::Around(Owner()).ShowPanel(_rewards, Owner()); }

void MonthlyGiftItem::Fields(FieldList& f)
{
    f.FIELDS(_dayNo, _chest, _readyPanel, _claimedPanel, _claimAnim, _btnShowGift, _txtDayNo);
}
