#pragma once
#include "Board/Level/LevelTopics.h"
#include "Common/Tutorial/TutorialHighlight.h"
#include "Common/Tutorial/TutorialMessage.h"

class DynamicTexts;
class ILoadingPanel;
class InGameMenu;
class PowerUpItem;
struct PowerUpSettings;

// The two lessons about what surrounds the board: a power-up in the level that unlocks it, and the goals after the
// very first move.
class PowerUpTutorialManager : public Object, public IStart, public IDispose
{
public:
    PowerUpTutorialManager();

    const PowerUpSettings* TaughtPowerUp() const { return _step; }  // none in most levels
    bool IsPending() const { return _isPending; }                   // its lesson is still to come, or is shown
    bool IsShowing() const { return bool(_highlight); }
    bool IsTutorialActive() const { return _isTutorialActive; }  // the board shows where to use the power-up

    void Start() override;
    void Dispose() override;

private:
    Task<> TeachPowerUp();
    Task<> StartTask();
    Task<> WaitForLesson();
    Task<> PointAt(PowerUpItem& button);
    Task<> OnClick();
    void OnMoveFinished(const Core::AfterMovePlay& move);
    Task<> ShowTargetsTutorial();
    void DisposeTutorial();

    Service<Scope> _level;
    Service<const InGameMenu> _menu;
    Service<GridView> _gridView;
    Service<const Core::LevelData> _levelData;
    Service<TutorialManager> _tutorialManager;
    Service<const DynamicTexts> _texts;
    Service<ILoadingPanel> _loadingPanel;
    Service<TutorialHighlight::Factory> _highlightFactory;
    Service<TutorialMessage::Factory> _messageFactory;

    const PowerUpSettings* _step;  // the power-up that is new here, if the player has one
    bool _teachesTargets;          // until it has done so
    bool _isPending = false, _isTutorialActive = false;
    Ref<TutorialHighlight> _highlight;
    Ref<TutorialMessage> _message;
    CancelSource _teaching;
};
