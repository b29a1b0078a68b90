#pragma once
#include "Board/Level/LevelTopics.h"
#include "Gameplay/UI/HudServices.h"

// Shows the goals when a level begins, and offers a way on when its moves have run out.
class LevelManager : public Object
{
public:
    explicit LevelManager(Scope& level);
    void OnMoveFinished(const Core::AfterMovePlay& move);
    Task<> ExecuteOutOfMoveTasks();

private:
    Task<> ShowLevelTargets();
    Task<> WaitForLastPieces();

    Scope& _level;
    HudServices& _services;
};
