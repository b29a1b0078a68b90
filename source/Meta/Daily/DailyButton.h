#pragma once
#include "Engine/Scene/Component.h"
#include "Framework/Bank/BankItem.h"
#include "Meta/Daily/DailyRewardState.h"

class BaseBoard;
class DynamicTexts;
class Scrivo;
class Timeline;

// One day of the week's rewards.
class DailyButton : public Component
{
public:
    const std::vector<BankItem>& Rewards() const { return _rewards; }
    void SetUi(int day, std::vector<BankItem> rewards, DailyRewardState state, bool showClaim);  // day: from 0

    void Fields(FieldList& f) override;

private:
    Ref<SceneObject> _readyPanel, _claimedPanel;
    Ref<Timeline> _readyPanelAnim, _claimPanelAnim;
    Ref<BaseBoard> _board;
    std::vector<Ref<Scrivo>> _txtDays;
    Service<DynamicTexts> _texts;
    std::vector<BankItem> _rewards;
};
