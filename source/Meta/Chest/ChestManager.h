#pragma once
#include "Common/ShellMessages.h"
#include "Framework/Storage/StorageTopics.h"
#include "Meta/Chest/ChestDialog.h"

class ChestLogic;
class FlightTargets;
class LoadingPanel;
class PlayerPrefsPro;
class ProgressBar;
class Timeline;
class UserWallet;
class WalletCounter;

// The home page's bar of stars that ends in a chest, until the timed events take its place.
class ChestManager : public Component
{
public:
    Task<bool> OpenChest();    // true when the stars sufficed and the chest has been shown
    Task<> PlayChangePanel();  // makes room for the timed events' panel, for good

    void Created() override;
    void Fields(FieldList& f) override;

private:
    void SetPanelState();
    void SetChest(int stars, bool immediate);
    Task<bool> PayAndShow();

    Ref<SceneObject> _chestPanel;
    Ref<WalletCounter> _stars;
    Ref<ProgressBar> _progress;
    Ref<Timeline> _controller;
    Ref<Timeline> _spent;  // fades what the chest has cost from the bar

    Service<ChestLogic> _chestLogic;
    Service<UserWallet> _wallet;
    Service<ChestDialog::Factory> _dialogFactory;
    Service<PlayerPrefsPro> _preferences;
    Service<LoadingPanel> _loading;
    Service<FlightTargets> _targets;
    Service<Topic<MenuOpened>> _menuOpened;
    Service<Topic<DoneWalletUpdate>> _walletUpdates;

    int _level = 0;  // at which the panel was last shown or hidden
};
