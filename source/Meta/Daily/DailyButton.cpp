#include "Meta/Daily/DailyButton.h"

#include "Common/Controls/BaseBoard.h"
#include "Common/Menu/Widgets/RewardIcon.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Motion/Timeline.h"

void DailyButton::SetUi(int day, std::vector<BankItem> rewards, DailyRewardState state, bool showClaim)
{
    _rewards = std::move(rewards);
    for (const Ref<Scrivo>& label : _txtDays) label->SetText(_texts->GetText("DayNoTitle", day + 1));
    _board->Show<RewardIcon>(_rewards, [](RewardIcon& icon, const BankItem& reward) {
        icon.Set(reward);
        if (reward.Value == 1) icon.SetText("");
    });
    _readyPanel->SetActive(state == DailyRewardState::Ready);
    _claimedPanel->SetActive(state == DailyRewardState::Claimed);
    if (state == DailyRewardState::Ready) _readyPanelAnim->Play();
    if (showClaim) _claimPanelAnim->Play();
}

void DailyButton::Fields(FieldList& f)
{
    f.FIELDS(_readyPanel, _claimedPanel, _readyPanelAnim, _claimPanelAnim, _board, _txtDays);
}
