#pragma once
#include "Gameplay/UI/Tutorial/TutorialManager.h"

class IBankApi;
class MergeGridData;
class MergeInputController;
class PlayerPrefsPro;

// The lessons of the first merge board. A step shows only while the two cells it points at hold twins, and leaves a
// mark that the tutorials of the merge screen wait for.
class MergeTutorialManager : public TutorialManager
{
public:
    explicit MergeTutorialManager(GridView& view);

    bool CanShowTutorial(const Core::LevelTutorial& step) override;
    void Start() override;
    void DisposeActiveTutorial() override;

    Ref<MergeInputController> Input;  // rests for a moment after each step

private:
    Task<> GiveWayToDialogs();
    bool IsUnderDialog() const;
    void FreeBoardIfNoStepFollows(const Core::AfterMovePlay& move);
    Task<> MarkDone(int moveIndex);

    Ref<GridView> _view;
    Service<MergeGridData> _mergeGridData;
    Service<IBankApi> _bankApi;
    Service<PlayerPrefsPro> _prefs;
    Service<MergeCommons> _commons;
    Service<Topic<Core::AfterMovePlay>> _moveEnded;
    std::optional<int> _currentTutorial;  // the move of the step last asked about
};
