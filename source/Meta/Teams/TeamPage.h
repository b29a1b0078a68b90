#pragma once
#include "Common/Menu/Latest.h"
#include "Engine/Base/Cancel.h"
#include "Engine/Base/Ref.h"
#include "Engine/Scene/Component.h"
#include "Engine/Services/Topic.h"
#include "Engine/Tasks/Task.h"
#include <string>

class Button;
class DynamicTexts;
class ExchangesInbox;
class IStorageSync;
class ITeamManager;
class Language;
class MyProfile;
class MyTeam;
class PlayerPrefsPro;
class SceneObject;
class Scrivo;
class SocialDialogs;
class TabController;
class TeamChatPanel;
class TeamMembership;
class Toast;
class UserInventory;
class UserWallet;
struct DoneExchangesUpdate;
struct DoneTeamUpdate;
struct MenuOpened;
struct TeamBadgeUpdate;

// The team tab. It reads what it needs from the server, shows the face that fits the player, and keeps the chat joined
// for as long as they have a team.
class TeamPage : public Component
{
public:
    void ReloadTeam();   // forgets the team and reads it again
    void RecheckTeam();  // forgets the team after a failed call, and offers to try again
    void SetActiveWaitPanel(bool active);

    void Created() override;
    void Update() override;
    void Destroyed() override;
    void Fields(FieldList& f) override;

private:
    enum class TeamState : uint8_t {
        Executing,  // a step runs, or nothing is to be done
        Check,
        Reload,
        PendUserInput,  // the player has to ask for another try
        Show
    };

    void OnMenuOpened();
    bool IsLocked() const;
    bool IsInvited() const;  // teams have just opened, and their tutorial is yet to come

    void ReloadRequirements();
    Task<bool> CheckRequirements();
    Task<> ExecuteCheckTasks();
    void ExecuteShowTasks();
    Task<> SetActivePanel();
    void ShowNoNetwork();
    Task<> LookForNetwork(CancelToken check);
    void ForgetTeam();

    Task<> OnPageSwitched();
    Task<> StartTryAgainTimer(CancelToken join);
    void LeaveChat();
    void OnConnectionLost();
    void UpdateTeamBadge();

    int _unlockLevel = 0;  // levels won
    Ref<TabController> _teamTabController;
    Ref<TeamChatPanel> _chatPanel;
    Ref<Scrivo> _txtUnlockLevel;
    Ref<SceneObject> _waitPanel;
    Ref<Button> _btnWaitPanelTryAgain, _btnTryAgain, _btnJoinTeam;

    Service<TeamMembership> _membership;
    Service<MyTeam> _myTeam;
    Service<MyProfile> _myProfile;
    Service<UserWallet> _userWallet;
    Service<UserInventory> _userInventory;
    Service<ExchangesInbox> _exchangesInbox;
    Service<IStorageSync> _sync;
    Service<PlayerPrefsPro> _preferences;
    Service<SocialDialogs> _socialDialogs;
    Service<Toast> _toast;
    Service<DynamicTexts> _texts;
    Service<Topic<TeamBadgeUpdate>> _teamBadgeUpdates;
    Service<ITeamManager> _teamManager;
    Service<Topic<DoneTeamUpdate>> _teamUpdates;
    Service<Topic<DoneExchangesUpdate>> _exchangesUpdates;
    Service<Topic<MenuOpened>> _menuOpened;
    Service<Language> _language;

    TeamState _teamState = TeamState::Executing;
    bool _inShow = false;  // from the show step to the next check
    Latest _check, _join;
    std::string _chatTeamId;      // whose chat is joined, or being joined
    bool _hasJoinFailed = false;  // at the last try
    bool _hasMissedNews = false;  // the next reload also reads what is loaded
};
