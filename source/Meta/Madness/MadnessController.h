#pragma once
#include "Common/Menu/MenuMessages.h"
#include "Common/ShellMessages.h"
#include "Framework/Storage/StorageTopics.h"
#include "Meta/Madness/MadnessDialog.h"
#include "Meta/Madness/MadnessInfoDialog.h"

class BookOfTreasureLogic;
class GameRewardAnimations;
class Language;
class LoadingPanel;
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

    void Init(MadnessLogic& madness, PropellerMadnessLogic& propellers, BookOfTreasureLogic& book,
        const UserWallet& wallet, const PlayerPrefsPro& preferences, GameRewardAnimations& rewards,
        LoadingPanel& loading, MadnessDialog::Factory& dialog, MadnessInfoDialog::Factory& infoDialog,
        Language& language, Topic<MenuOpened>& menuOpened, Topic<DoneEventsUpdate>& eventsChanged,
        Topic<RewardFlight>& flights);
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

    MadnessLogic* _madness = nullptr;
    PropellerMadnessLogic* _propellers = nullptr;
    BookOfTreasureLogic* _book = nullptr;
    const UserWallet* _wallet = nullptr;
    const PlayerPrefsPro* _preferences = nullptr;
    GameRewardAnimations* _rewards = nullptr;
    LoadingPanel* _loading = nullptr;
    MadnessDialog::Factory* _dialog = nullptr;
    MadnessInfoDialog::Factory* _infoDialog = nullptr;

    MadnessEventLogic* _event = nullptr;  // the one that runs
    enum class Tokens : uint8_t { None, Flying, Counting } _tokens{};
};
