#include "Meta/Home/PlayRoad.h"

#include "Common/Analytics/AnalyticsManager.h"
#include "Common/Level/CurrentLevel.h"
#include "Common/Level/LevelsData.h"
#include "Common/Menu/BankIds.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Scenes/VelmoraScenes.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Utility/PlayerPrefsPro.h"

void PlayRoad::Init(UserWallet& wallet, LevelsData& levelsData, PlayerPrefsPro& preferences, LoadingPanel& loading,
    AnalyticsManager& analytics, Topic<NeedWalletUpdate>& needWallet, PlayDoor& playDoor)
{
    _wallet = &wallet;
    _levelsData = &levelsData;
    _preferences = &preferences;
    _loading = &loading;
    _analytics = &analytics;
    _needWallet = &needWallet;
    _playDoor = &playDoor;
}

void PlayRoad::Created()
{
    OnPress(*_btnPlay, [this] { return OnPlayClicked(); });
    OnPress(*_btnStage, [this] { return OnPlayClicked(); });
}

Task<> PlayRoad::OnPlayClicked() { return _playDoor->IsFilled() ? OpenPlayDialog() : StartWithoutDialog(); }

Task<> PlayRoad::OpenPlayDialog()
{
    _needWallet->Publish();
    if ((*_wallet)[BankId::Level] == 1) _analytics->SendPlayLevel2();
    if (Ref<SpawnableComponent> dialog = co_await OpenBlocked(*_loading, *_playDoor)) co_await WaitUntilGone(*dialog);
}

Task<> PlayRoad::StartWithoutDialog()
{
    Scope& menu = Owner().In();
    auto& level = menu.Get<CurrentLevel>();
    level = {};
    level.Level = (*_wallet)[BankId::Level];
    level.TutorialLevel = (*_wallet)[BankId::TutorialLevel];
    LoadingPanel::Handle loading = co_await _loading->Activate(level.TutorialLevel + 1, LoadingType::ToLevel);
    menu.Get<IBankApi>().CurrenciesSink(BankItemsDTO({BankId::Heart, 1}).WithMeta("reason", "play_start")).Forget();
    Task<DoneLoadGame> stands = menu.Get<Topic<DoneLoadGame>>().Next(Life());
    co_await menu.Get<VelmoraScenes>().LoadGame();
    co_await stands;
}
