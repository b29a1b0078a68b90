#include "Meta/Daily/MonthlyRewardPanel.h"

#include "Common/Menu/Widgets/Bump.h"
#include "Common/Menu/Widgets/ProgressBar.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Tasks/Waits.h"
#include "Framework/Events/EventDef.h"
#include "Meta/Daily/MonthlyGiftItem.h"

void MonthlyRewardPanel::SetPanel(const EventDef& month, int claimedDays, DailyRewardState state, bool itemClaimed)
{
    const CancelToken redrawn = _drawing.Begin();
    // Until the new month's first day is due, the finished one stays on show.
    const int shownDays = claimedDays == 0 && state != DailyRewardState::Ready ? month.LevelCount() : claimedDays;
    ShowDayNo(shownDays);
    _progress->Set(shownDays, FullAtDays);
    for (const Ref<MonthlyGiftItem>& gift : _giftItems)
    {
        const int day = gift->DayNo() - 1;
        if (const EventLevelDef* level = month.GetLevel(day))
            gift->SetItemData(
                    level->Rewards, StateOfDay(day, claimedDays, state), itemClaimed && day == claimedDays - 1)
                .Forget();
    }
    if (state == DailyRewardState::Ready) AnimateProgress(claimedDays + 1, redrawn).Forget();
}

Task<> MonthlyRewardPanel::AnimateProgress(int toDay, CancelToken redrawn)
{
    co_await Delay(0.5, Life());
    if (redrawn.IsCancelled()) co_return;
    co_await _progress->CountTo(toDay, FullAtDays);
    if (redrawn.IsCancelled()) co_return;
    ShowDayNo(toDay);
    Bump::Play(_txtDayNo->Owner());
}

void MonthlyRewardPanel::ShowDayNo(int day) { _txtDayNo->SetText(_texts->GetText("DayNoTitle", day)); }

Ref<MonthlyGiftItem> MonthlyRewardPanel::FindGiftItem(int index) const
{
    for (const Ref<MonthlyGiftItem>& gift : _giftItems)
        if (gift->DayNo() == index + 1) return gift;
    return {};
}

void MonthlyRewardPanel::Fields(FieldList& f) { f.FIELDS(_txtDayNo, _progress, _giftItems); }
