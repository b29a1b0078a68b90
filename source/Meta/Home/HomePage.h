#pragma once
#include "Common/Menu/Latest.h"
#include "Engine/Interface/Button.h"

class LevelsData;
class DynamicTexts;
class MiniGamesCollection;
class PlayerLevels;
class PlayerPrefsPro;
class UserWallet;
struct CurrentLevel;
struct DoneUserUpdate;
struct DoneWalletUpdate;
struct IOnlineTime;
struct LevelResults;
struct NeedUserUpdate;
struct NeedWalletUpdate;

// The page in the middle of the menu: says on the play button what is played next. PlayButtonTap, HomeButtons and
// HeartsButton answer the taps on it.
class HomePage : public Component
{
public:
    void SetAnimEnd();  // the win has been celebrated: the button moves on to the next level
    void UpdatePlayButton();
    bool OffersMiniGame() const { return _offersMiniGame; }  // the button leads to it instead of the next level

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

    Service<UserWallet> _wallet;
    Service<PlayerLevels> _levels;
    Service<LevelsData> _levelsData;
    Service<LevelResults> _levelResults;
    Service<const CurrentLevel> _played;
    Service<PlayerPrefsPro> _preferences;
    Service<DynamicTexts> _texts;
    Service<IOnlineTime> _onlineTime;
    Service<Topic<NeedWalletUpdate>> _needWallet;
    Service<Topic<NeedUserUpdate>> _needUser;
    Service<MiniGamesCollection> _miniGames;
    Service<Topic<DoneWalletUpdate>> _walletUpdates;
    Service<Topic<DoneUserUpdate>> _userUpdates;

    bool _underAnim = false;  // the button still names the level just won
    bool _hasSkippedTutorial = false, _offersMiniGame = false;
    Latest _doubleRewards;
};
