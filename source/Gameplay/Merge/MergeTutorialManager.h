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
    explicit MergeTutorialManager(Scope& board);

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
    MergeGridData& _mergeGridData;
    IBankApi& _bankApi;
    PlayerPrefsPro& _prefs;
    MergeCommons& _commons;
    std::optional<int> _currentTutorial;  // the move of the step last asked about
};
