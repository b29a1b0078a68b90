#include "Meta/Madness/MadnessItem.h"
#include "Common/Controls/BaseBoard.h"
#include "Common/Menu/Widgets/RewardIcon.h"
#include "Common/Text/Scrivo.h"
#include "Framework/Events/EventDef.h"

void MadnessItem::SetItemData(int index, int currentIndex, const EventMissionDef& mission, bool isLast)
{
    const bool isPassed = index < currentIndex;
    _txtNo->SetText(std::to_string(index + 1));
    _txtCount->SetText(std::to_string(mission.Count));
    _token->SetIcon({mission.Collectible, mission.Count});
    _lineParent->SetActive(!isLast);
    _currentPanel->SetActive(index == currentIndex);
    _donePanel->SetActive(isPassed);
    const bool hasSeveral = mission.Rewards.size() > 1;
    _prizes->Owner().SetActive(!isPassed && !hasSeveral);
    _severalPrizes->Owner().SetActive(!isPassed && hasSeveral);
    BaseBoard& prizes = hasSeveral ? *_severalPrizes : *_prizes;
    prizes.Show<RewardIcon>(mission.Rewards, [](RewardIcon& icon, const BankItem& prize) { icon.Set(prize); });
}

void MadnessItem::Fields(FieldList& f)
{
    f.FIELDS(_txtNo, _txtCount, _currentPanel, _donePanel, _lineParent, _token, _prizes, _severalPrizes);
}
