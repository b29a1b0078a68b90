#include "Meta/Merge/Screen/MergeDialog.h"

#include "Common/Controls/PopUp.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Progress/Area.h"
#include "Common/Progress/AreasCollection.h"
#include "Common/ShellMessages.h"
#include "Common/Tutorial/MergeCommons.h"
#include "Engine/Base/Log.h"
#include "Engine/Interface/Group.h"
#include "Engine/Tasks/Waits.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Storage/MergeGridData.h"
#include "Framework/Storage/StorageTopics.h"
#include "Gameplay/Merge/MergeContext.h"
#include "Gameplay/Merge/MergeParent.h"
#include "Gameplay/Merge/Rules/MergeBoardTexts.h"
#include "Meta/Merge/Screen/EggStrip.h"
#include "Meta/Merge/Screen/MergeEggPanel.h"
#include "Meta/Merge/Screen/MergeParentUI.h"
#include "Meta/Merge/Screen/MergePrizeReveal.h"

void MergeDialog::Created()
{
    AnimatedDialog::Created();
    _changeEpisode->Subscribe(Life(), [this](const ChangeMergeEpisode& change) { OnEpisodeChanged(change); });
    _miniGameState->Subscribe(Life(), [this](const MiniGameStateChanged& state) { OnGameStateChanged(state); });
    _walletUpdates->Subscribe(Life(), [this](const DoneWalletUpdate&) { ReplaceOutdatedBoard().Forget(); });
}

void MergeDialog::Started()
{
    OnPress(*_btnInfo, [this] { return BtnInfoClicked(); });
    OpenEpisode().Forget();
    ShowTutorialIfDue().Forget();
}

// In the next frame: making the screen has filled this one.
Task<> MergeDialog::OpenEpisode()
{
    co_await NextFrame(Life());
    _mergeParentUI->InitEpisode(_initEpisodeId);
}

// The player has gone on with another device, and returns to this one. In the next frame: the message may come from a
// payment that the board itself is making.
Task<> MergeDialog::ReplaceOutdatedBoard()
{
    if (!_mergeParent || !_mergeParent->IsOutdated()) co_return;
    co_await NextFrame(Life());
    if (_mergeParent) _mergeParentUI->InitEpisode(_mergeParent->EpisodeId());
}

void MergeDialog::OnEpisodeChanged(const ChangeMergeEpisode& change)
{
    if (std::exchange(_episodeIndex, change.Index) != change.Index) _boardPlace->ClearGems();
    const Area* episode = change.EpisodeId == MergeParentUI::ComingSoon ? nullptr : _areas->Item(change.Index);

    _eggPanel->SetEpisode(nullptr);
    DisposeMergeParent();
    if (episode) OpenPopUp(_btnInfo->Owner());
    else ClosePopUp(_btnInfo->Owner());
    _strip->SetEpisode(episode);
    _reveal->SetEpisode(episode);
    if (episode) OpenBoard(change, _opening.Begin()).Forget();
}

// In the next frame: this one has cleared the last board away, or drawn the screen for the first time.
Task<> MergeDialog::OpenBoard(ChangeMergeEpisode change, CancelToken token)
{
    co_await NextFrame(token);
    const Area& episode = *_areas->Item(change.Index);
    ExecuteGameUpdate(episode);
    _mergeParent = _boardPlace->Create(episode.Id);
    _reveal->SetBoard(_mergeParent);
    if (change.Unlocked) _eggPanel->SetEpisode(&episode);
}

// The third episode came later than its levels: who had won them before is given their wheat, until the board is
// played.
void MergeDialog::ExecuteGameUpdate(const Area& episode)
{
    constexpr char Wheat[] = "Wheat";
    constexpr int FirstLevel = 50, LastLevel = 100, WheatPerLevel = 5;
    if (episode.Id != "Episode1.5") return;

    const auto cells = _mergeGridData->GetGridData(episode.Id).Cells.value_or(std::vector<std::string>());
    const auto isTaken = [](const std::string& cell) { return !cell.empty() && cell != MergeBoardTexts::Empty; };
    if (std::ranges::any_of(cells, isTaken)) return;

    const int levels = std::min((*_wallet)[BankId::Level], LastLevel) - FirstLevel;
    const int amount = levels * WheatPerLevel - (*_wallet)[Wheat];
    if (amount < 1) return;
    Log::Warning("Execute GameUpdate for Episode1.5: {0}", amount);
    BankItemsDTO wheat(BankItem{Wheat, amount});
    _bank->Source(wheat.WithReason("game_update").OnlyWhile(Wheat, (*_wallet)[Wheat])).Forget();
}

void MergeDialog::OnGameStateChanged(const MiniGameStateChanged& state)
{
    auto& screen = Owner().Get<Group>();
    screen.Opacity = state.Opened ? 0 : 1;
    screen.Interactable = screen.BlocksPointer = !state.Opened;
}

// For those who have got far without meeting the lessons on the board.
Task<> MergeDialog::ShowTutorialIfDue()
{
    co_await Delay(TransitionDuration(), Life());
    co_await WaitWhile([this] { return !_mergeParent; }, Life());
    if (_mergeGridData->GetItemData("Episode1", "MP3") && (*_wallet)[MergeTutorialDialog::ShownId] < 1)
        co_await _tutorialFactory->Create();
}

Task<> MergeDialog::BtnInfoClicked()
{
    const Ref<MergeInfoDialog> dialog = co_await _infoFactory->Create();
    dialog->ShowDialog(_episodeIndex);
}

// The board leaves with its screen: without it, the player would see an empty field for a moment.
void MergeDialog::CloseAnimated()
{
    _eggPanel->Rest();
    _strip->Rest();
    _opening.Cancel();
    AnimatedDialog::CloseAnimated();
}

void MergeDialog::DisposeMergeParent()
{
    _opening.Cancel();
    if (const Ref<MergeParent> board = std::exchange(_mergeParent, {})) board->Dispose();
}

void MergeDialog::Destroyed()
{
    DisposeMergeParent();
    _commons->TutorialActive = false;  // the lesson of the egg button leaves this to a lesson that may never come
    AnimatedDialog::Destroyed();
}

void MergeDialog::Fields(FieldList& f) { f.FIELDS(_mergeParentUI, _boardPlace, _eggPanel, _reveal, _strip, _btnInfo); }
