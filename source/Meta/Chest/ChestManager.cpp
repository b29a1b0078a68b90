#include "Meta/Chest/ChestManager.h"

#include "Common/Menu/Widgets/ProgressBar.h"
#include "Common/Menu/Widgets/WalletCounter.h"
#include "Common/Progress/MadnessLogic.h"
#include "Common/Scenes/LoadingPanel.h"
#include "Engine/Base/Log.h"
#include "Engine/Motion/Timeline.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include "Meta/Chest/ChestLogic.h"
#include "Meta/Rewards/PrizesToCome.h"

#include <algorithm>

void ChestManager::Created()
{
    _menuOpened->Subscribe(Life(), [this](const MenuOpened&) { SetPanelState(); });
    _walletUpdates->Subscribe(Life(), [this](const DoneWalletUpdate&) {
        if ((*_wallet)[BankId::Level] != _level) SetPanelState();  // won on another device
    });
    // The counter is held back while stars fly to it: only then does the bar grow before the player's eyes.
    _stars->Changed.Subscribe(Life(), [this](int stars) { SetChest(stars, !_stars->IsHeldBack()); });
    SetPanelState();
}

void ChestManager::SetPanelState()
{
    _level = (*_wallet)[BankId::Level];
    _chestPanel->SetActive(_level > 0 && !MadnessLogic::HasReplacedStarChest(_level, *_preferences));
    SetChest(_stars->Shown(), true);
}

void ChestManager::SetChest(int stars, bool immediate)
{
    const int price = std::max(_chestLogic->GetRequiredStarCount(), 1);
    const int shown = std::clamp(stars, 0, price);
    if (immediate) _progress->Set(shown, price);
    else _progress->CountTo(shown, price).Forget();
}

Task<bool> ChestManager::OpenChest()
{
    if ((*_wallet)[BankId::CurrentStar] < _chestLogic->GetRequiredStarCount()) co_return false;
    co_await _targets->LetLand();

    _stars->HoldBack(0);  // the bar stays full until the chest has been emptied
    const Task<bool> opening = PayAndShow();
    co_await opening.Ended();
    _stars->Release();
    try
    {
        co_return co_await opening;
    }
    catch (const std::exception&)
    {
        Log::Exception(std::current_exception(), "opening the star chest");
    }
    co_return false;
}

Task<bool> ChestManager::PayAndShow()
{
    co_await _chestLogic->RegisterInEvent();
    if (!_chestLogic->ChestEvent()) co_return false;
    std::vector<BankItem> prizes = _chestLogic->NextPrizes();
    const Response response = co_await _chestLogic->OpenChest();
    if (!response.IsSuccessful()) co_return false;
    const PrizesToCome prizesToCome(*_targets, prizes);
    _chestLogic->RegisterInEvent().Forget();  // the event ends with its last chest

    const Ref<ChestDialog> dialog = co_await _dialogFactory->Create();
    const TouchPass pass(_loading);  // the player opens it
    const Task<> showing = dialog->OpenChest(std::move(prizes));
    co_await showing.Ended();
    if (dialog) dialog->Dispose();
    co_await showing;
    _spent->Play();
    co_return true;
}

Task<> ChestManager::PlayChangePanel()
{
    _preferences->SetInt(MadnessLogic::UnlockedKey, 1);
    co_await _controller->Play().Done(Life());
    SetPanelState();
    _controller->Restore();
}

void ChestManager::Fields(FieldList& f) { f.FIELDS(_chestPanel, _stars, _progress, _controller, _spent); }
