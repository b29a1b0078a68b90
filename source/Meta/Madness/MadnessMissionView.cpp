#include "Meta/Madness/MadnessMissionView.h"
#include "Common/Menu/Widgets/Countdown.h"
#include "Common/Menu/Widgets/ProgressBar.h"
#include "Common/Menu/Widgets/RewardIcon.h"
#include "Common/Progress/MadnessLogic.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Framework/Events/UserEventList.h"

void MadnessMissionView::ShowEvent(const std::string& eventId)
{
    const bool isPropellers = eventId == MadnessLogic::PropellerMadnessId;
    for (const Ref<SceneObject>& look : _propellerMadnessObjs) look->SetActive(isPropellers);
    for (const Ref<SceneObject>& look : _bookOfTreasureObjs) look->SetActive(!isPropellers);
}

Task<> MadnessMissionView::ShowRunning(const EventDef& def, const UserEvent& joined)
{
    ShowEvent(def.Id);
    Task<> running = _timer->Run(def.EndTs);
    if (joined.Missions.empty()) return running;
    const UserMission& mission = joined.Missions.front();
    ShowMission(mission.Progress, mission.RequiredCount, mission.Rewards);
    return running;
}

void MadnessMissionView::ShowFinished(const EventDef& def)
{
    ShowEvent(def.Id);
    _timer->Stop();
    _txtTimer->SetText(_texts->GetText("TournamentFinished"));
    if (def.Levels.empty() || def.Levels.back().Missions.empty()) return;
    const EventMissionDef& last = def.Levels.back().Missions.front();
    ShowMission(last.Count, last.Count, last.Rewards);
}

void MadnessMissionView::ShowMission(int progress, int required, const std::vector<BankItem>& rewards)
{
    _progress->Set(std::min(progress, required), required);
    _box->SetActive(rewards.size() > 1);
    _prize->Owner().SetActive(rewards.size() == 1);
    if (rewards.size() != 1) return;
    _prize->Set(rewards.front());
    if (rewards.front().Value <= 1) _prize->SetText("");
}

void MadnessMissionView::Fields(FieldList& f)
{
    f.FIELDS(_propellerMadnessObjs, _bookOfTreasureObjs, _progress, _prize, _box, _timer, _txtTimer);
}
