#pragma once
#include "Board/Level/LevelTopics.h"
#include "Gameplay/UI/Goals/LevelTargetPopUp.h"
#include "Gameplay/UI/HudServices.h"
#include "Gameplay/UI/LevelEnd/OutOfMoveDialog.h"
#include "Gameplay/UI/LevelEnd/OutOfMovePopUp.h"

class GridView;
class InGameMenu;
class PowerUpTutorialManager;
class TutorialManager;

// Shows the goals when a level begins, and offers a way on when its moves have run out.
class LevelManager : public Object
{
public:
    LevelManager();
    void OnMoveFinished(const Core::AfterMovePlay& move);
    Task<> ExecuteOutOfMoveTasks();

private:
    Task<> ShowLevelTargets();
    Task<> WaitForLastPieces();

    Service<HudServices> _services;
    Service<const FrameLoop> _loop;
    Service<GridView> _board;
    Service<const InGameMenu> _menu;
    Service<const TutorialManager> _tutorial;
    Service<const PowerUpTutorialManager> _powerUpTutorial;
    Service<LevelTargetPopUp::Factory> _goalsNotices;
    Service<OutOfMovePopUp::Factory> _movesNotices;
    Service<OutOfMoveDialog::Factory> _outOfMoveDialogs;
    Service<Topic<Core::AfterMovePlay>> _moveEnded;
};
