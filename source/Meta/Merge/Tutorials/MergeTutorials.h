#pragma once
#include "Engine/Services/Topic.h"
#include "Meta/Tutorial/DeviceTutorials.h"

class FlightTargets;
class IStorageApi;
class MergeGridData;
class Toast;
class TutorialData;
struct AddMergeItem;
struct MergeCommons;
struct MergeEggUnlocked;
struct NeedAutoMergeUpdate;

// The home page's merge button, after the first level.
class MergeButton_TLogic : public DeviceTutorial
{
public:
    MergeButton_TLogic() : DeviceTutorial("MergeButtonTutorial") {}

private:
    bool IsDue() const override;
};

// The claim button of the item dialog, when the third item has been merged.
class MergeClaim_TLogic : public DeviceTutorial
{
public:
    MergeClaim_TLogic();
    void Created() override;

private:
    bool IsDue() const override { return true; }
    Task<> WaitBeforeShow() override;
    Task<> OverrideCloseTask() override;

    Service<Topic<MergeEggUnlocked>> _eggUnlocked;
    bool _isItemMerged = false;
};

// A tutorial that points at one of the merge screen's own buttons. Its dark lets only that button through, so it waits
// until nothing else asks for the player, and gives way when the button cannot be reached.
class MergeScreenTutorial : public MenuTutorial
{
public:
    void Fields(FieldList& f) override;

protected:
    Task<> WaitUntilFree(double seconds);  // the screen has been for so long
    Task<> ShowTutorial(CancelToken token) override;
    void OnTutorialLoaded() override;
    Task<> OverrideCloseTask() override;
    void MarkPassed(const char* id);  // for the account

    Service<MergeCommons> _commons;
    Service<PlayerPrefsPro> _preferences;
    Service<TutorialData> _tutorialData;

private:
    bool IsButtonReachable() const;
    bool IsRewardShown() const;

    Ref<Button> _shownButton;  // unlike those of _buttons, a press on it does not end the tutorial
    bool _holdsBoard = false;  // no item can be moved meanwhile
    Ref<Rectangle> _board;     // stays in the light; may be none
    Service<IStorageApi> _storage;
    Service<FlightTargets> _flights;
    Service<Toast> _toast;
};

// The first two eggs, between the lessons on the board.
class MergeAdd_TLogic : public MergeScreenTutorial
{
public:
    void Created() override;

private:
    bool CheckTutorial() override;
    Task<> WaitBeforeShow() override;
    void DisposeTutorial() override;
    void OnAddMergeEgg();

    Service<MergeGridData> _mergeGridData;
    Service<Topic<AddMergeItem>> _eggAnswers;
};

// One more egg, when those lessons are over.
class MergeAdd2_TLogic : public MergeScreenTutorial
{
    bool CheckTutorial() override;
    Task<> WaitBeforeShow() override;

    Service<MergeGridData> _mergeGridData;
};

// The way back to earlier boards, when the third episode begins.
class MergeBack_TLogic : public MergeScreenTutorial
{
    static constexpr const char* Id = "MergeBack_Tutorial";

    bool CheckTutorial() override;
    void MarkAsSeen() override { MarkPassed(Id); }
    void DisposeTutorial() override;
};

class MergeMagnet_TLogic : public MergeScreenTutorial
{
public:
    void Created() override;

private:
    static constexpr const char* Id = "MergeMagnet_Tutorial";

    bool CheckTutorial() override;
    Task<> WaitBeforeShow() override;
    void MarkAsSeen() override { MarkPassed(Id); }

    Service<Topic<NeedAutoMergeUpdate>> _autoMerge;
};
