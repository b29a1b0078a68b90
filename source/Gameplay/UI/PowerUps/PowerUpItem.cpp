#include "Gameplay/UI/PowerUps/PowerUpItem.h"
#include "Common/Analytics/Reports/ProgressionDataManager.h"
#include "Common/Menu/DialogFlows.h"
#include "Gameplay/UI/GameplayCoreInstaller.h"
#include "Gameplay/UI/HudServices.h"
#include "Gameplay/UI/PowerUps/PowerUpPanel.h"
#include "Gameplay/Visual/PowerUpPlaying.h"

void PowerUpItem::Created()
{
    if (auto own = _settings->Settings.find(_powerUpType); own != _settings->Settings.end())
        _activateLevel = own->second.UnlockLevel;
    _gameOpened->Subscribe(Life(), [this](const GameOpened&) { SetItem(); });
    _walletChanged->Subscribe(Life(), [this](const DoneWalletUpdate&) { SetItem(); });
    OnPress(*_btnBuyBooster, [this] { return Btn_BuyPowerUp_Click(); });
    _btnUsePowerUp->AddListener([this] { Btn_UsePowerUp_Click(); }, Life());
    if (_btnInfinite) _btnInfinite->AddListener([this] { OpenPanel().Forget(); }, Life());
}

void PowerUpItem::Fields(FieldList& f)
{
    f.FIELDS(_powerUpType, _tabController, _txtActiveBoosterCount, _txtUnlockLevel, _btnBuyBooster, _btnUsePowerUp,
        _btnInfinite);
}

void PowerUpItem::SetItem() { SetItem(_services->Wallet[PowerUpName()], _services->Level.Level); }

void PowerUpItem::SetItem(int boosterCount, int currentLevel)
{
    _tabController->ActivateItem(currentLevel < _activateLevel ? "Lock" : boosterCount == 0 ? "Buy" : "Active");
    _txtActiveBoosterCount->SetText(_services->Number(boosterCount));
    if (_txtSelectedBoosterCount) _txtSelectedBoosterCount->SetText(_services->Number(boosterCount));
    if (_txtUnlockLevel) _txtUnlockLevel->SetText(_services->Number(_activateLevel + 1));
}

// ---- its buttons ----

void PowerUpItem::Btn_UsePowerUp_Click()
{
    if (_services->Wallet[PowerUpName()] > 0) return OpenPanel().Forget();
    SetItem();
    Btn_BuyPowerUp_Click().Forget();
}

Task<> PowerUpItem::OpenPanel()
{
    auto* installer = _tree->First<GameplayCoreInstaller>();
    Scope* level = installer ? installer->Level() : nullptr;
    if (!level || _tree->First<PowerUpPanel>() || level->Get<GridView>().IsGameEnded() || level->Get<PowerUpPlaying>())
        co_return;
    if (!level->Get<GridView>().Inited()) co_return;  // the first lesson of the level would come to lie over the panel
    OnClickedForUse.Publish();
    TouchBlock untilOpen(&_services->Loading);
    Ref<PowerUpPanel> panel = co_await level->Get<PowerUpPanel::Factory>().Create();
    panel->SetPowerUpItem(*this);
    _txtSelectedBoosterCount = panel->CountText();
    SetItem();
}

Task<> PowerUpItem::Btn_BuyPowerUp_Click()
{
    Ref<BuyBoosterDialog> dialog = co_await _buyDialogs->Create({PowerUpName()});
    _progression->purchaseData.SetPath("Game > PowerUpItem > " + NameOf(_powerUpType), "PowerUp");
    co_await WaitUntilGone(*dialog);
    if (Exists() && _services->Wallet[PowerUpName()] > 0) co_await OpenPanel();
}
