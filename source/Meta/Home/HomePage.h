#pragma once

#include "Common/Menu/Latest.h"
#include "Engine/Interface/Button.h"

class LevelsData;
class DynamicTexts;
class MiniGamesCollection;
class PlayerLevels;
class PlayerPrefsPro;
class UserWallet;
struct DoneUserUpdate;
struct DoneWalletUpdate;
struct IOnlineTime;
struct LevelResults;
struct NeedUserUpdate;
struct NeedWalletUpdate;

// The page in the middle of the menu: says on the play button what is played next. PlayRoad, HomeButtons and
// HeartsButton answer the taps on it.
class HomePage : public Component
{
public:
    void SetAnimEnd();  // the win has been celebrated: the button moves on to the next level
    void UpdatePlayButton();
    bool OffersMiniGame() const { return _offersMiniGame; }  // the button leads to it instead of the next level

    void Init(UserWallet& wallet, PlayerLevels& levels, LevelsData& levelsData, LevelResults& levelResults,
        PlayerPrefsPro& preferences, DynamicTexts& texts, IOnlineTime& onlineTime,
        Topic<DoneWalletUpdate>& walletUpdates, Topic<DoneUserUpdate>& userUpdates, Topic<NeedWalletUpdate>& needWallet,
        Topic<NeedUserUpdate>& needUser, MiniGamesCollection& miniGames);
    void Created() override;
    void OnEnabled() override;
    void Started() override;
    void Fields(FieldList& f) override;

private:
    void SkipOutgrownTutorial();
    void ShowButton(Button& shown, const std::string& caption, const std::string& subtitle);
    std::string DifficultyTitle(int level) const;
    Task<> ShowDoubleRewards(CancelToken newest);

    Ref<Button> _btnPlay, _btnStage;  // for levels; for the stages behind them and for mini-games
    Ref<SceneObject> _x2AnimObj;

    bool _underAnim = false;  // the button still names the level just won
    bool _hasSkippedTutorial = false, _offersMiniGame = false;
    Latest _doubleRewards;

    UserWallet* _wallet = nullptr;
    PlayerLevels* _levels = nullptr;
    LevelsData* _levelsData = nullptr;
    LevelResults* _levelResults = nullptr;
    PlayerPrefsPro* _preferences = nullptr;
    DynamicTexts* _texts = nullptr;
    IOnlineTime* _onlineTime = nullptr;
    Topic<NeedWalletUpdate>* _needWallet = nullptr;
    Topic<NeedUserUpdate>* _needUser = nullptr;
    MiniGamesCollection* _miniGames = nullptr;
};
