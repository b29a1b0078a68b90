#pragma once
#include "Engine/Interface/Image.h"
#include "Framework/Bank/BankItem.h"

class Countdown;
class DynamicTexts;
class ProgressBar;
class RewardIcon;
class Scrivo;
class EventDef;
struct UserEvent;

// An event's token, a mission's progress and prize, and the time left: what the home panel and both dialogs show.
class MadnessMissionView : public Component
{
public:
    void ShowEvent(const std::string& eventId);
    Task<> ShowRunning(const EventDef& def, const UserEvent& joined);  // ends with the event
    void ShowFinished(const EventDef& def);
    void ShowMission(int progress, int required, const std::vector<BankItem>& rewards);
    ProgressBar& Bar() const { return *_progress; }

    void Fields(FieldList& f) override;

private:
    std::vector<Ref<SceneObject>> _propellerMadnessObjs, _bookOfTreasureObjs;
    Ref<ProgressBar> _progress;
    Ref<RewardIcon> _prize;
    Ref<SceneObject> _box;  // in its place, for several prizes
    Ref<Countdown> _timer;
    Ref<Scrivo> _txtTimer;
    Service<const DynamicTexts> _texts;
};
