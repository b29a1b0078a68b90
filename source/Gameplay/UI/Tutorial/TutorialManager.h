#pragma once
#include "Board/Level/LevelData.h"
#include "Board/Level/LevelTopics.h"
#include "Common/Scenes/ILoadingPanel.h"
#include "Common/Tutorial/TutorialHand.h"
#include "Common/Tutorial/TutorialHighlight.h"
#include "Common/Tutorial/TutorialMessage.h"
#include "Engine/Tasks/Completion.h"
#include <optional>

class DynamicTexts;
class Screen;
namespace Core
{
class GridData;
}

// Shows the scripted steps of a level, each after its number of moves. While a step is shown, or waits for a move to
// end, only the cells that it names may be touched. Nothing is stored: a level teaches whenever it is played.
class TutorialManager : public Object, public IStart, public IDispose
{
public:
    TutorialManager();

    int MoveOffset = 0;  // added to the moves that were made
    int CurrentMove() const { return _currentMove + MoveOffset; }

    const Core::LevelTutorial* ActiveTutorial() const { return _activeTutorial ? &*_activeTutorial : nullptr; }
    const Core::LevelTutorial* ReservedTutorial() const { return _reservedTutorial; }
    bool IsTutorialActive() const { return _activeTutorial.has_value(); }
    bool IsBlocked(Vector2Int cell) const;  // by either of the two

    const Core::LevelTutorial* FindTutorial(int moveIndex) const;
    void CheckTutorial();                           // shows the step of the current move, if there is one
    Task<> ShowTutorial(Core::LevelTutorial step);  // ends with the step
    virtual bool CanShowTutorial(const Core::LevelTutorial&) { return true; }
    virtual void DisposeActiveTutorial();

    void Start() override;
    void Dispose() override;

private:
    Task<> Initialization();
    void OnMoved(const Core::BeforeMovePlay& move);
    void OnMoveFinished(const Core::AfterMovePlay& move);
    void OnReplay();
    void Reserve(int moveIndex);
    void ReleaseReservation();
    Task<> ShowOnceLanded(Core::LevelTutorial step);
    bool IsStillMoving() const;

    Task<> ShowWidgets();
    void CutHoles();
    std::optional<TutorialHighlight::Handle> CutHole(Vector2Int cell, float offset, bool catchesTouches);
    void SetBoostersLaunchable();
    void ShowGesture();
    Task<> ShowDragAnim(CancelToken until);
    void AllowDragEnd(Vector2Int allowed, Vector2Int refused);
    std::vector<Vector2Int> HighlightedCells() const;
    Vector2 PixelOf(Vector2Int cell) const;
    Bounds PixelsOf(const std::vector<Vector2Int>& cells) const;

    Service<const Scope> _board;
    Service<const Core::LevelData> _levelData;
    Service<GridView> _gridView;
    Service<Core::GridData> _gridData;
    Service<const DynamicTexts> _texts;
    Service<Screen> _screen;
    Service<ILoadingPanel> _loadingPanel;
    Service<const MergeCommons> _merge;
    Service<TutorialMessage::Factory> _messageFactory;
    Service<TutorialHighlight::Factory> _highlightFactory;
    Service<TutorialHand::Factory> _handFactory;

    int _currentMove = 0;                                // how many were made
    int _lastMove = -1;                                  // how many remained when the last one had been played
    std::optional<Core::LevelTutorial> _activeTutorial;  // a copy: a drag changes which of its cells may be touched
    const Core::LevelTutorial* _reservedTutorial = nullptr;
    std::optional<TouchBlock> _untilShown;  // while one is reserved
    Ref<TutorialMessage> _tutorialMessage;
    Ref<TutorialHighlight> _tutorialHighlight;
    Ref<TutorialHand> _tutorialHand;
    std::vector<TutorialHighlight::Handle> _handHoles;  // over the two cells of a drag
    std::shared_ptr<Completion<>> _stepEnded;
    CancelSource _listening;
};
