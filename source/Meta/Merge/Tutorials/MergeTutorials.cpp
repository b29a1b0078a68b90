#include "Meta/Merge/Tutorials/MergeTutorials.h"

#include "Common/Dialogs/Toast.h"
#include "Common/Menu/MenuMessages.h"
#include "Common/Tutorial/MergeCommons.h"
#include "Engine/Scene/SceneTree.h"
#include "Engine/Tasks/Waits.h"
#include "Framework/Storage/MergeGridData.h"
#include "Framework/Storage/TutorialData.h"
#include "Framework/Sync/IStorageApi.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include "Gameplay/Merge/MergeMessages.h"
#include "Meta/Merge/Dialogs/MergeItemDialog.h"
#include "Meta/Merge/MergeClaims.h"
#include "Meta/Merge/Screen/MergeActionPopUp.h"
#include "Meta/Rewards/FlightTargets.h"

namespace
{
constexpr char FirstEggs[] = "Egg";
constexpr char AddedEggsKey[] = "MergeAddTutorial";  // a preference that counts them
}  // namespace

bool MergeButton_TLogic::IsDue() const { return Level() == 1 && Amount(FirstEggs) >= 1; }

// ---- the first claim ----

MergeClaim_TLogic::MergeClaim_TLogic() : DeviceTutorial(MergeClaims::FirstClaimKey) {}

void MergeClaim_TLogic::Created()
{
    _eggUnlocked->Subscribe(Life(), [this](const MergeEggUnlocked& item) {
        if (item.Id == "MP3" && item.ShowCoin < 1) _isItemMerged = true;
    });
}

Task<> MergeClaim_TLogic::WaitBeforeShow()
{
    co_await WaitUntil([this] { return _isItemMerged; }, Life());
    co_await Delay(0.4, Life());
    co_await WaitWhile([this] { return !MergeItemDialog::IsOpen(Owner().In()); }, Life());
}

// The dialog may be closed in the moment before the dark covers it.
Task<> MergeClaim_TLogic::OverrideCloseTask()
{
    co_await WaitUntil([this] { return !MergeItemDialog::IsOpen(Owner().In()); }, Life());
}

// ---- what the tutorials of the screen's buttons share ----

// Dialogs are siblings, and the last one lies on top. The strip's pop-up lies over the whole screen.
bool MergeScreenTutorial::IsButtonReachable() const
{
    const SceneObject& screen = Owner().FindInParents<AnimatedDialog>()->Owner();
    const auto* popUp = screen.FindInChildren<MergeActionPopUp>();
    if (popUp && popUp->IsOpen()) return false;
    return _shownButton->IsActive() && _shownButton->IsUsable() && screen.Parent()->Children().back() == &screen;
}

// The dark would hide coins on their way, and their amount may lie over the button.
bool MergeScreenTutorial::IsRewardShown() const { return _flights->AreCoinsFlying() || _toast->IsShown(); }

Task<> MergeScreenTutorial::WaitUntilFree(double seconds)
{
    const FrameLoop& loop = Owner().Loop();
    double busyAt = loop.Time();
    co_await WaitUntil(
        [&] {
            if (!IsButtonReachable() || IsRewardShown() || _commons->TutorialActive || _commons->IsPointerDown)
                busyAt = loop.Time();
            return loop.Time() - busyAt >= seconds && !Owner().In().Get<SceneTree>().First<TutorialView>();
        },
        Life());
}

Task<> MergeScreenTutorial::ShowTutorial(CancelToken token)
{
    if (_holdsBoard) _commons->BlockInput = _commons->TutorialActive = true;
    return MenuTutorial::ShowTutorial(token);
}

void MergeScreenTutorial::OnTutorialLoaded()
{
    if (_buttons.empty()) ActiveTutorial->SetButtons({&_shownButton, 1});
    else MenuTutorial::OnTutorialLoaded();  // offers a way out if something has come to lie over the button
    if (_board) ActiveTutorial->Uncover(*_board);
}

Task<> MergeScreenTutorial::OverrideCloseTask()
{
    co_await WaitUntil([this] { return !ActiveTutorial || !CheckTutorial() || !IsButtonReachable(); }, Life());
}

void MergeScreenTutorial::MarkPassed(const char* id)
{
    if (_tutorialData->IsTutorialPassed(id)) return;
    _tutorialData->AddPassedTutorial(id);
    _storage->Set(*_tutorialData, true).Forget();
}

void MergeScreenTutorial::Fields(FieldList& f)
{
    MenuTutorial::Fields(f);
    f.FIELDS(_shownButton, _holdsBoard, _board);
}

// ---- eggs ----

void MergeAdd_TLogic::Created()
{
    _eggAnswers->Subscribe(Life(), [this](const AddMergeItem&) { OnAddMergeEgg(); });
}

void MergeAdd_TLogic::OnAddMergeEgg()
{
    constexpr int LastThatMatters = 3;  // beyond it, every egg of the game would write the preferences for nothing
    const int added = _preferences->GetInt(AddedEggsKey);
    if (added >= LastThatMatters) return;
    _preferences->SetInt(AddedEggsKey, added + 1);
    _preferences->Save();
}

bool MergeAdd_TLogic::CheckTutorial()
{
    return Amount(FirstEggs) >= 2 && Level() <= 1 && _preferences->GetInt(AddedEggsKey) < 2;
}

// Leaving the board during its first lesson sets that lesson's mark too, so the merge itself is awaited, and its
// dialog.
Task<> MergeAdd_TLogic::WaitBeforeShow()
{
    co_await WaitUntil(
        [this] { return _preferences->HasKey("MergeTutorial0") && _mergeGridData->IsItemUnlocked("MP2"); }, Life());
    co_await Delay(1, Life());
    co_await WaitUntilFree(0.4);
}

// TutorialActive stays: the next lesson on the board follows at once, and clears it.
void MergeAdd_TLogic::DisposeTutorial()
{
    if (ActiveTutorial) _commons->BlockInput = false;
    MergeScreenTutorial::DisposeTutorial();
}

bool MergeAdd2_TLogic::CheckTutorial()
{
    return Amount(FirstEggs) >= 1 && Level() <= 1 && _preferences->GetInt(AddedEggsKey) < 3;
}

Task<> MergeAdd2_TLogic::WaitBeforeShow()
{
    co_await WaitUntil(
        [this] { return _preferences->HasKey("MergeTutorial4") && _mergeGridData->IsItemUnlocked("MP4"); }, Life());
    co_await Delay(1, Life());
    co_await WaitUntilFree(0.4);
}

// ---- the way back ----

bool MergeBack_TLogic::CheckTutorial()
{
    constexpr int ThirdEpisodeLevel = 50;
    return Level() == ThirdEpisodeLevel && !_tutorialData->IsTutorialPassed(Id);
}

void MergeBack_TLogic::DisposeTutorial()
{
    if (ActiveTutorial) _commons->BlockInput = _commons->TutorialActive = false;
    MergeScreenTutorial::DisposeTutorial();
}

// ---- the magnet ----

void MergeMagnet_TLogic::Created()
{
    _autoMerge->Subscribe(Life(), [this](const NeedAutoMergeUpdate& magnet) {
        if (magnet.Active) MarkAsSeen();
    });
}

bool MergeMagnet_TLogic::CheckTutorial() { return !_tutorialData->IsTutorialPassed(Id); }

// The magnet's button is shown only while there is magnet time. The pause outlasts a merge on its way to the item
// dialog.
Task<> MergeMagnet_TLogic::WaitBeforeShow() { return WaitUntilFree(1.2); }
