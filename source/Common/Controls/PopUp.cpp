#include "Common/Controls/PopUp.h"
#include "Engine/Interface/Group.h"
#include "Engine/Motion/Timeline.h"

Motion OpenPopUp(SceneObject& popUp)
{
    auto& opening = popUp.Get<Timeline>();
    popUp.Get<Group>().BlocksPointer = true;
    if (popUp.IsActiveSelf()) return opening.Play(1, false);  // it was closing, and turns round

    opening.Restore();  // the last one to close left it small or faint
    popUp.SetActive(true);
    return opening.Play();
}

void ClosePopUp(SceneObject& popUp)
{
    if (!IsPopUpOpen(popUp)) return;
    popUp.Get<Group>().BlocksPointer = false;
    popUp.Get<Timeline>().PlayBackwards(1, false).OnEnd([&popUp] { popUp.SetActive(false); });
}

bool IsPopUpOpen(const SceneObject& popUp) { return popUp.IsActiveSelf() && popUp.Get<Group>().BlocksPointer; }
