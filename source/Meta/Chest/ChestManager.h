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

    void Init(ChestLogic& chestLogic, UserWallet& wallet, ChestDialog::Factory& dialogFactory,
        PlayerPrefsPro& preferences, LoadingPanel& loading, FlightTargets& targets, Topic<MenuOpened>& menuOpened,
        Topic<DoneWalletUpdate>& walletUpdates);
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
    int _level = 0;  // at which the panel was last shown or hidden

    ChestLogic* _chestLogic = nullptr;
    UserWallet* _wallet = nullptr;
    ChestDialog::Factory* _dialogFactory = nullptr;
    PlayerPrefsPro* _preferences = nullptr;
    LoadingPanel* _loading = nullptr;
    FlightTargets* _targets = nullptr;
};
