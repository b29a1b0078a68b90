#include "Gameplay/Merge/MergeTutorialManager.h"
#include "Common/Dialogs/AnimatedUI.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Storage/MergeGridData.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include "Gameplay/Merge/Visual/MergeInputController.h"
#include <algorithm>

namespace
{
struct MergeLesson
{
    int MoveIndex;
    Vector2Int First, Second;
};
constexpr MergeLesson MergeLessons[] = {{0, {1, 1}, {3, 1}}, {3, {0, 1}, {1, 0}}, {4, {1, 0}, {3, 1}}};
}  // namespace

MergeTutorialManager::MergeTutorialManager(GridView& view) : _view(view)
{
    _moveEnded->Subscribe(Life(), [this](const Core::AfterMovePlay& move) { FreeBoardIfNoStepFollows(move); });
}

// The egg button's tutorial leaves the board restricted for the step that should follow. If the player has moved an
// item before, that step never comes, and the button would stay dead.
void MergeTutorialManager::FreeBoardIfNoStepFollows(const Core::AfterMovePlay& move)
{
    const bool isLatest = move.RemainingMove() == _view->GetRemainingMove();
    if (isLatest && !ActiveTutorial() && !_commons->BlockInput) _commons->TutorialActive = false;
}

bool MergeTutorialManager::CanShowTutorial(const Core::LevelTutorial& step)
{
    _currentTutorial = step.MoveIndex;
    if (_mergeGridData->GetItemData("Episode1", "MP4")) return false;
    const auto lesson = std::ranges::find(MergeLessons, step.MoveIndex, &MergeLesson::MoveIndex);
    if (lesson == std::end(MergeLessons) || !_view->IsValid(lesson->First) || !_view->IsValid(lesson->Second))
        return false;
    const PieceViewHandle first = _view->GetCell(lesson->First)->Middle();
    const PieceViewHandle second = _view->GetCell(lesson->Second)->Middle();
    if (!first || !second || first->Id() != second->Id()) return false;

    _commons->TutorialActive = true;
    _bankApi->Source(BankItem{"MergeTutorial", 1}).Forget();
    return true;
}

void MergeTutorialManager::Start()
{
    TutorialManager::Start();
    GiveWayToDialogs().Forget();
}

// A dialog that was opened just before a step would lie between the finger and the cells, and could not be closed.
Task<> MergeTutorialManager::GiveWayToDialogs()
{
    while (true)
    {
        co_await WaitUntil([this] { return IsTutorialActive() && IsUnderDialog(); }, Life());
        DisposeActiveTutorial();
    }
}

bool MergeTutorialManager::IsUnderDialog() const
{
    const auto* own = _view ? _view->Owner().FindInParents<AnimatedDialog>() : nullptr;
    if (!own) return false;
    const std::vector<SceneObject*> dialogs = own->Owner().Parent()->Children();
    return std::any_of(std::ranges::find(dialogs, &own->Owner()) + 1, dialogs.end(),
        [](const SceneObject* above) { return above->IsActive() && above->Find<AnimatedDialog>(); });
}

void MergeTutorialManager::DisposeActiveTutorial()
{
    TutorialManager::DisposeActiveTutorial();
    _commons->TutorialActive = false;
    if (_currentTutorial) MarkDone(*_currentTutorial).Forget();
}

// Goes on when the board has closed meanwhile.
Task<> MergeTutorialManager::MarkDone(int moveIndex)
{
    if (Input) Input->ForceBlocked = true;
    co_await Delay(1);
    _prefs->SetInt(Format("MergeTutorial{0}", moveIndex), 1);
    _prefs->Save();
    if (Input) Input->ForceBlocked = false;
}
