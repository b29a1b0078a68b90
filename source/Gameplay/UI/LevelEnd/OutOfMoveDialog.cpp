#include "Gameplay/UI/LevelEnd/OutOfMoveDialog.h"
#include "Common/Ads/AdPause.h"
#include "Common/Analytics/Reports/ProgressionDataManager.h"
#include "Common/Network/Spend.h"
#include "Common/Shop/Storefront/ShopOpener.h"
#include "Engine/Interface/Pointer.h"
#include "Framework/Bank/BankIds.h"
#include "Gameplay/UI/HudServices.h"
#include "Gameplay/UI/LevelEnd/OutOfMoveBoosterItem.h"
#include "Gameplay/Visual/GridView.h"

void OutOfMoveDialog::Created()
{
    AnimatedDialog::Created();
    ShowTitle();
}

void OutOfMoveDialog::Started()
{
    _services->Animate(CharacterAnimation::Sad);
    int& step = _gridController->ExtraMoveStep;
    bool isFirstOffer = step == 0;
    if (_btnAd) _btnAd->Owner().SetActive(isFirstOffer);
    if (_btnAd && isFirstOffer) ShowTimer().Forget();

    step = std::min(step, int(_steps->Steps.size()) - 1);  // the last offer repeats
    _data = _steps->Steps.at(size_t(step));
    ++step;
    ShowMoveCount().Forget();
    _textCost->SetText(_services->Number(_data.Cost));
    ShowRewards();

    _btnKeepPlaying->AddListener([this] { OnKeepPlayingClicked().Forget(); }, Life());
    if (_btnAd) _btnAd->AddListener([this] { PlayAd().Forget(); }, Life());
}

void OutOfMoveDialog::Fields(FieldList& f)
{
    f.FIELDS(_btnKeepPlaying, _btnAd, _txtAdTimer, _objAdTimer, _txtMoveCount, _txtExtraMove, _textCost, _txtLevelDiff,
        _textMoves, _objDiffIcon, _extraMoveAnim, _panelSwitcherAnim, _rewardBoard, _rewardItem, _audioPlayer);
    f("Steps", _steps);
}

void OutOfMoveDialog::ShowTitle()
{
    std::string hard = _services->DifficultyTitle(_levelData->Difficulty);
    if (_objDiffIcon) _objDiffIcon->SetActive(!hard.empty());
    if (_txtLevelDiff) _txtLevelDiff->SetText(_services->LevelTitle(hard));
}

int OutOfMoveDialog::LossesInARow() const
{
    return _services->Preferences.GetInt(ProgressionDataManager::LossesInARowKey);
}

Task<> OutOfMoveDialog::ShowMoveCount()
{
    int moves = _data.GetMoveCount(_services->PlayerLevels.CountWon(), LossesInARow());
    _textMoves->SetText(_services->Texts.GetText("OutOfMoveDesc", moves));
    constexpr int UsualMoves = 5;
    if (moves > UsualMoves && _extraMoveAnim)
    {
        _txtMoveCount->SetText("+" + _services->Number(UsualMoves));
        _txtExtraMove->SetText("+" + _services->Number(moves - UsualMoves));
        _extraMoveAnim->Owner().SetActive(true);
        co_await _extraMoveAnim->Play().Done(Life());
    }
    _txtMoveCount->SetText("+" + _services->Number(moves));
}

void OutOfMoveDialog::ShowRewards()
{
    if (!_rewardBoard) return;
    _rewardBoard->SetActive(!_data.Rewards.empty());
    for (const auto& [piece, count] : _data.Rewards)
        _rewardItem->Copy(Owner().In(), *_rewardBoard).Get<OutOfMoveBoosterItem>().SetItem(piece, count);
}

Task<> OutOfMoveDialog::ShowTimer()
{
    const int64_t end = OutOfMovePause.End(_services->Wallet, _services->Time);
    _btnAd->Interactable = _services->Now() >= end;
    _objAdTimer->SetActive(!_btnAd->Interactable);
    for (; _services->Now() < end; co_await Delay(1, Life()))
        _txtAdTimer->SetText(_services->TimeLeft(end - _services->Now()));
    _btnAd->Interactable = true;
    _objAdTimer->SetActive(false);
}

Task<> OutOfMoveDialog::PlayAd()
{
    if (std::exchange(_clicked, true)) co_return;
    if (!_ads->IsReady()) _services->Say("AdsNotReady");
    else if (co_await _ads->ShowRewardedAd(AdPlacement::OutOfMove))
    {
        OutOfMovePause.Begin(_services->BankApi, _services->Wallet, _services->Time);
        _services->Animate(CharacterAnimation::BuyExtraMove);
        co_return co_await GrantMoves();
    }
    _clicked = false;
}

Task<> OutOfMoveDialog::OnKeepPlayingClicked()
{
    if (_clicked) co_return;
    if (_services->Wallet[BankId::Coin] < _data.Cost)
        co_return co_await _shop->OpenShop(
            {.Cart = CartType::OutOfMove, .Path = "Game > OutOfMoveDialog", .Reason = "Coin", .ToastKey = "OutOfCoin"});
    _clicked = true;
    _services->Animate(CharacterAnimation::BuyExtraMove);
    auto price = BankItemsDTO({BankId::Coin, _data.Cost})
                     .WithReason("extra_move")
                     .WithMeta("level", _services->Wallet[BankId::Level]);
    Task<Response> paying =
        Spend(*_networkCaller, _services->BankApi, std::move(price), ConnectionType::ForceRetryCancel);
    if (co_await paying.Ended() == TaskStatus::Succeeded && (co_await paying).IsSuccessful())
        co_return co_await GrantMoves();
    _clicked = false;  // the call's own dialog has told the player, who may try again
    co_await paying;   // passes on an exception
}

Task<> OutOfMoveDialog::GrantMoves()
{
    if (_audioPlayer) _audioPlayer->PlayForget();
    _gridView->GetExtraMoveBonus(_data, _services->PlayerLevels.CountWon(), LossesInARow());
    auto moves = std::make_shared<Core::GridResult>();
    moves->RemainingMoves = _gridView->GetRemainingMove();
    _beforeMovePub->Publish({std::move(moves)});
    co_await CloseAnimatedAsync();
}

void OutOfMoveDialog::CloseAnimated()
{
    if (_clicked) return;
    if (_services->Gift.BackupIndex() < 1 || !_panelSwitcherAnim || std::exchange(_panelSwitched, true))
        return OnCloseClicked().Forget();
    Owner().In().Get<Pointer>().EndTaps();  // the warning is to be read
    _panelSwitcherAnim->Play();
}

Task<> OutOfMoveDialog::OnCloseClicked()
{
    _clicked = true;
    Task<> closing = CloseAnimatedAsync();  // the next one opens meanwhile: the level stays dark
    co_await _replayFactory->Create();
    co_await closing;
}
