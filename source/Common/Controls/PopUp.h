#pragma once
#include "Engine/Motion/Motion.h"

class SceneObject;

// What pops up over a page, such as a bubble. It opens with the timeline of its own object and closes with the same
// backwards, and then its group already lets every tap through.
Motion OpenPopUp(SceneObject& popUp);
void ClosePopUp(SceneObject& popUp);
bool IsPopUpOpen(const SceneObject& popUp);
