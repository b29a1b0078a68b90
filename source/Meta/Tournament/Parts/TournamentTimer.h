#pragma once
#include "Engine/Scene/Component.h"
#include "Engine/Tasks/Task.h"

class Countdown;
struct IOnlineTime;

// The time that a tournament has left, and in its place the word that it has finished.
class TournamentTimer : public Component
{
public:
    Task<> Run(int64_t end);  // ends with "finished" showing; a new run and ShowFinished cancel it
    void ShowFinished();
    void AnnounceResults();  // once the page has them

    void Fields(FieldList& f) override;

private:
    void ShowTexts(bool finished);

    Ref<Countdown> _countdown;
    Ref<SceneObject> _finishedPanel;
    Ref<SceneObject> _runningHint, _finishedHint;  // the line below the timer of a page; a widget has none
    Service<IOnlineTime> _onlineTime;
};
