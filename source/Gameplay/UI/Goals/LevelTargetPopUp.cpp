#include "Gameplay/UI/Goals/LevelTargetPopUp.h"
#include "Common/Controls/FadeAway.h"
#include "Gameplay/UI/Goals/GoalItem.h"

Task<> LevelTargetPopUp::Play()
{
    for (const Core::LevelGoalData& goal : _levelData->Goals)
        _goalItem->Copy(Owner().In(), *_boardController).Get<GoalItem>().SetItemData(goal.Id, goal.Count, true);
    try
    {
        if (Timeline* sequence = Options().Sequence.Get()) co_await sequence->Play().Done(_ct.Token());
        if (Exists()) Dispose();
    }
    catch (const Cancelled&)  // touched
    {
        if (Exists()) FadeAway(Owner());
    }
}
