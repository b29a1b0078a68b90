#pragma once
#include "Common/Controls/TabController.h"
#include "Common/ShellMessages.h"
#include "Common/Shop/Coins/BuyBoosterDialog.h"
#include "Common/Shop/Coins/PowerUpsSettings.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Interface/Button.h"
#include "Framework/Storage/StorageTopics.h"

class HudServices;

// A power-up below the board: locked, to be bought, or to be used.
class PowerUpItem : public Component
{
public:
    Core::PowerUpType PowerUpType() const { return _powerUpType; }
    std::string PowerUpName() const { return NameOf(_powerUpType) + "PowerUp"; }  // in the wallet
    void SetItem();                                                               // as the wallet has it
    struct ClickedForUse
    {};
    Topic<ClickedForUse> OnClickedForUse;

    void Created() override;
    void Fields(FieldList& f) override;

private:
    void SetItem(int boosterCount, int currentLevel);
    Task<> Btn_BuyPowerUp_Click();
    void Btn_UsePowerUp_Click();
    Task<> OpenPanel();

    Core::PowerUpType _powerUpType{};
    Ref<TabController> _tabController;     // "Lock", "Buy" and "Active"
    Ref<Scrivo> _txtActiveBoosterCount;    // how many are owned
    Ref<Scrivo> _txtSelectedBoosterCount;  // the same on the panel that covers this while it is being used
    Ref<Scrivo> _txtUnlockLevel;
    Ref<Button> _btnBuyBooster, _btnUsePowerUp;
    Ref<Button> _btnInfinite;  // uses one without asking the wallet; may be none
    Service<HudServices> _services;
    Service<SceneTree> _tree;
    Service<BuyBoosterDialog::Factory> _buyDialogs;
    Service<ProgressionDataManager> _progression;
    Service<const PowerUpsSettings> _settings;
    Service<Topic<GameOpened>> _gameOpened;
    Service<Topic<DoneWalletUpdate>> _walletChanged;
    int _activateLevel = 0;
};
