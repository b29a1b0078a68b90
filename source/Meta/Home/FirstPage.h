#pragma once
#include "Common/Dialogs/Toast.h"
#include "Common/Level/CurrentLevel.h"
#include "Common/Level/LevelsData.h"
#include "Common/Scenes/LoadingPanel.h"
#include "Common/Scenes/VelmoraScenes.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Interface/Button.h"
#include "Framework/Bank/BankDef.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Time/IOnlineTime.h"

// What the page uses of the game.
struct HomeServices
{
    explicit HomeServices(Scope& scene);

    UserWallet& Wallet;
    const BankDef& Bank;
    IBankApi& BankApi;
    const IOnlineTime& Time;
    const LevelsData& Levels;
    CurrentLevel& Level;
    VelmoraScenes& Scenes;
    LoadingPanel& Loading;
    DynamicTexts& Texts;
    const Language& Digits;
    Topic<DoneLoadGame>& LevelLoaded;
    Topic<DoneWalletUpdate>& WalletChanged;
    Topic<MenuOpened>& Opened;
    StateManager& States;
    Toast& Messages;
};

// The first thing the player sees: what they own, and one button to the next level.
class FirstPage : public Component
{
public:
    void Init(HomeServices& services) { _services = &services; }
    void Created() override;
    void OnEnabled() override;
    void Update() override;
    void Fields(FieldList& f) override;

private:
    void Refresh();
    void RefreshHearts();
    std::string Caption() const;
    bool MayPlay() const;
    Task<> Play();

    HomeServices* _services = nullptr;
    Ref<Button> _btnPlay;
    Ref<Scrivo_MeshText> _txtPlayButton, _txtPlayBtnSubTitle;
    Ref<Scrivo_MeshText> _hearts, _heartTime, _coins, _stars;
    Ref<SceneObject> _heartTimePanel;  // hidden while the hearts are full
    Ref<Timeline> _noHearts;           // draws the eye to the empty counter
    int64_t _shownTime = -1;
    bool _isStarting = false;
};
