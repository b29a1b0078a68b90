#pragma once
#include "Common/Menu/MenuMessages.h"
#include "Common/ShellMessages.h"
#include "Framework/Storage/StorageTopics.h"
#include "Meta/Madness/MadnessDialog.h"
#include "Meta/Madness/MadnessInfoDialog.h"

class BookOfTreasureLogic;
class GameRewardAnimations;
class Language;
class MadnessEventLogic;
class MadnessLogic;
class PlayerPrefsPro;
class PropellerMadnessLogic;
class UserWallet;
struct UserMission;

// The running timed event on the home page, in the place that the star chest had.
class MadnessController : public Component
{
public:
    Task<> SetPanel();
    Task<bool> PlayPrizeUnlocked();  // claims the finished levels and opens their chests; false when there are none

    void Created() override;
    void Started() override { SetPanel().Forget(); }
    void Fields(FieldList& f) override;

private:
    std::array<MadnessEventLogic*, 2> Events() const;
    bool IsUnlocked() const;
    void ShowEvent();
    Task<bool> ShowChest(std::string eventId, std::vector<BankItem> prizes);
    const UserMission* Mission() const;
    Task<> BtnMadnessClicked();

    // Tokens of a won level: the bar stands as it was before, and fills when they have arrived.
    void OnFlight(const RewardFlight& flight);
    void StartAnimatedReward(int count);
    Task<> EndAnimatedReward();
    Task<> PlayLevelUps(int level, int64_t surplus);

    Ref<SceneObject> _parent;
    Ref<MadnessMissionView> _view;
    Ref<Button> _btnMadness;
    Ref<Timeline> _jumpAnim;
    std::string _chestDialog;

    Service<MadnessLogic> _madness;
    Service<PropellerMadnessLogic> _propellers;
    Service<BookOfTreasureLogic> _book;
    Service<const UserWallet> _wallet;
    Service<const PlayerPrefsPro> _preferences;
    Service<GameRewardAnimations> _rewards;
    Service<MadnessDialog::Factory> _dialog;
    Service<MadnessInfoDialog::Factory> _infoDialog;
    Service<Language> _language;
    Service<Topic<MenuOpened>> _menuOpened;
    Service<Topic<DoneEventsUpdate>> _eventsChanged;
    Service<Topic<RewardFlight>> _flights;

    MadnessEventLogic* _event = nullptr;  // the one that runs
    enum class Tokens : uint8_t { None, Flying, Counting } _tokens{};
    const MadnessEventLogic* _tokensOf = nullptr;  // it may end while they fly
};
