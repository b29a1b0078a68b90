#pragma once
#include "Gameplay/Core/Level/LevelTutorial.h"

// The steps of a level's tutorial: while one runs, only some cells may be touched.
class ITutorialManager
{
public:
    virtual ~ITutorialManager() = default;
    virtual const Core::LevelTutorial* ActiveTutorial() const = 0;    // shown now, or none
    virtual const Core::LevelTutorial* ReservedTutorial() const = 0;  // waits to be shown, or none
};
