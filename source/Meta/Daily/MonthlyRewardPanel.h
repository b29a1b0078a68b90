#pragma once
#include "Common/Menu/Latest.h"
#include "Engine/Scene/Component.h"
#include "Engine/Tasks/Task.h"
#include "Meta/Daily/DailyRewardState.h"

#include <vector>

class DynamicTexts;
class EventDef;
class MonthlyGiftItem;
class ProgressBar;
class Scrivo;

// The month's track: the number of days claimed, a bar, and the chests along it.
class MonthlyRewardPanel : public Component
{
public:
    void SetPanel(const EventDef& month, int claimedDays, DailyRewardState state, bool itemClaimed);
    Ref<MonthlyGiftItem> FindGiftItem(int index) const;  // of that day, from 0; most days have none

    void Fields(FieldList& f) override;

private:
    static constexpr int FullAtDays = 29;

    Task<> AnimateProgress(int toDay, CancelToken redrawn);
    void ShowDayNo(int day);

    Ref<Scrivo> _txtDayNo;
    Ref<ProgressBar> _progress;
    std::vector<Ref<MonthlyGiftItem>> _giftItems;
    Service<DynamicTexts> _texts;
    Latest _drawing;
};
