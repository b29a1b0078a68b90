#pragma once
#include "Engine/Scene/Component.h"
#include "Engine/Tasks/Task.h"
#include "Framework/Bank/BankItem.h"
#include "Meta/Daily/DailyRewardState.h"

class Button;
class Scrivo;
class Timeline;

// A chest on the month's track. A tap shows what is in it.
class MonthlyGiftItem : public Component
{
public:
    int DayNo() const { return _dayNo; }  // from 1
    const std::string& Chest() const { return _chest; }
    const std::vector<BankItem>& Rewards() const { return _rewards; }
    Task<> SetItemData(std::vector<BankItem> rewards, DailyRewardState state, bool showAnim);

    void Created() override;
    void Fields(FieldList& f) override;

private:
    void ShowGiftPanel();

    int _dayNo = 0;
    std::string _chest;  // its name among the chests of assets/rewards/flights
    Ref<SceneObject> _readyPanel, _claimedPanel;
    Ref<Timeline> _claimAnim;
    Ref<Button> _btnShowGift;
    Ref<Scrivo> _txtDayNo;
    std::vector<BankItem> _rewards;
    DailyRewardState _state = DailyRewardState::Timer;
};
