#include "Gameplay/UI/LevelEnd/ReplayDialog.h"
#include "Common/Network/Spend.h"
#include "Common/Shop/Coins/BoosterItem.h"
#include "Engine/Base/EnumNames.h"
#include "Framework/Bank/BankIds.h"
#include "Gameplay/UI/Goals/GoalItem.h"
#include "Gameplay/UI/HudServices.h"

void ReplayDialog::Started()
{
    ShowTitle();
    ShowLevelGoals();
    _boosterPanel->SetActive(!_services->IsTutorialLevel());
    _btnPlay->AddListener([this] { Replay().Forget(); }, Life());
    _services->Animate(CharacterAnimation::Cry);
    Report();
}

void ReplayDialog::Fields(FieldList& f)
{
    f.FIELDS(_txtTitle, _txtDiffSubTitle, _txtMessage, _layoutDiff, _btnPlay, _goalBoard, _goalItem, _boosterPanel,
        _boosterItems);
}

void ReplayDialog::ShowTitle()
{
    _txtTitle->SetText(_services->LevelTitle());
    std::string hard = _services->IsTutorialLevel() ? "" : _services->DifficultyTitle(_levelData->Difficulty);
    _layoutDiff->SetActive(!hard.empty());
    _txtDiffSubTitle->SetText(hard);
    const char* message = _state == LevelCompletionState::Left ? "ReplayLeft" : "ReplayLost";
    _txtMessage->SetText(_services->Texts.GetText(message));
}

void ReplayDialog::ShowLevelGoals()
{
    for (const Core::LevelGoalData& goal : _goals->GetGoals())
    {
        auto& item = _goalItem->Copy(Owner().In(), *_goalBoard).Get<GoalItem>();
        item.SetItemData(goal.Id, goal.Incremental ? 0 : goal.Count, false);
    }
}

void ReplayDialog::Report()
{
    const CurrentLevel& level = _services->Level;
    _analytics->SendLevelFailed(level.TypeName(), level.AnalyticLevelId,
        std::string(EnumNames<LevelCompletionState>[size_t(_state)]), level.StartTime);
    _progression->OnLevelEnded(_state, 0, _goals->GetRemainingGoals());
}

void ReplayDialog::CloseAnimated()
{
    if (std::exchange(_isLeaving, true)) return;
    _services->GoToMenu(*this).Forget();
}

Task<> ReplayDialog::Replay()
{
    if (_isLeaving) co_return;
    if (!_services->PlayerLevels.MayPlay())
    {
        co_await _noMoreLives->Create();
        co_return;
    }
    _isLeaving = true;
    _btnPlay->Interactable = false;
    HudServices& game = *_services;
    LoadingPanel::Handle cover = co_await game.Loading.Activate(LoadingType::RePlay);
    TakeBoosters();
    if (!game.IsTutorialLevel()) ResetStreaks();
    PayForReplay();
    co_await game.LoadLevel(*this);
}

// A level that was not won at the first try ends what such wins have built up.
void ReplayDialog::ResetStreaks()
{
    HudServices& game = *_services;
    game.Gift.ResetIndex(false);
    game.Gift.SetLevelIndex(game.PlayerLevels.CountWon());
    game.Storage.Set(game.Gift, true).Forget();
    game.Streak.ResetIndex(false);
    game.Storage.Set(game.Streak, true).Forget();
}

void ReplayDialog::TakeBoosters()
{
    CurrentLevel& level = _services->Level;
    level.Boosters.clear();
    level.SeabirdBoosters.clear();
    level.ButlerIndex = 0;
    if (_services->IsTutorialLevel()) return;  // as at a first try: one might take a cell that the lesson needs
    for (const Ref<BoosterItem>& slot : _boosterItems)
        if (slot->Selected()) level.Boosters.push_back(slot->BoosterName());
}

void ReplayDialog::PayForReplay()
{
    BankItemsDTO price;
    for (const std::string& booster : _services->Level.Boosters) price.WithItem(booster, 1);
    price.WithItem(BankId::Heart, 1).WithReason("play_start");
    _services->Level.TookHeart = !_services->PlayerLevels.HasUnlimitedHearts();
    Spend(*_networkCaller, _services->BankApi, std::move(price), ConnectionType::NonForceRetry).Forget();
}
