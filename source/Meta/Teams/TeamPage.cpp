#include "Meta/Teams/TeamPage.h"

#include "Common/Controls/TabController.h"
#include "Common/Dialogs/Toast.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Menu/MenuMessages.h"
#include "Common/Menu/SettingKeys.h"
#include "Common/ShellMessages.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Language.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Base/Log.h"
#include "Engine/Data/Fields.h"
#include "Engine/Interface/Button.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/Tasks/Waits.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Exchanges/Exchanges.h"
#include "Framework/Inventory/UserInventory.h"
#include "Framework/Network/Response.h"
#include "Framework/Storage/OnlineStorageObject.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Sync/IStorageSync.h"
#include "Framework/Teams/ITeamManager.h"
#include "Framework/Teams/MyTeam.h"
#include "Framework/Users/MyProfile.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include "Meta/Teams/Chat/TeamChatPanel.h"
#include "Meta/Teams/TeamMembership.h"
#include "Meta/Teams/TeamRoles.h"
#include "Meta/Widgets/SocialDialogs.h"
#include <algorithm>

namespace TeamFace
{
constexpr char Locked[] = "LockPanel", Invitation[] = "JoinPanel", Check[] = "Check", NoNetwork[] = "NoNet";
constexpr char HasTeam[] = "HasTeam", NoTeam[] = "NoTeam";
}  // namespace TeamFace

void TeamPage::Created()
{
    _menuOpened->Subscribe(Life(), [this](const MenuOpened&) { OnMenuOpened(); });
    _language->Changed.Subscribe(Life(), [this](const LanguageChanged&) { OnMenuOpened(); });  // makes the rows anew
    _teamUpdates->Subscribe(Life(), [this](const DoneTeamUpdate&) { SetActivePanel().Forget(); });
    _exchangesUpdates->Subscribe(Life(), [this](const DoneExchangesUpdate&) { UpdateTeamBadge(); });
    _teamManager->JoinRequestAccepted.Subscribe(Life(), [this](const ITeamManager::Notice&) { ReloadTeam(); });
    _teamManager->UserKicked.Subscribe(Life(), [this](const ITeamManager::Notice&) {
        // The same notice turns down a request to join.
        if (!_membership->HasAskedToJoin(_membership->TeamId())) _toast->Show(_texts->GetText("RemovedFromTeam"));
        ReloadTeam();
    });
    _teamTabController->OnSelectedItemChanged.Subscribe(
        Life(), [this](const TabSelected&) { OnPageSwitched().Forget(); });
    _chatPanel->CallFailed = [this] { RecheckTeam(); };
    _chatPanel->ConnectionLost = [this] { OnConnectionLost(); };

    OnPress(*_btnJoinTeam, [this] { return _socialDialogs->WithName([this] { ReloadTeam(); }); });
    _btnTryAgain->AddListener([this] { _teamState = TeamState::Reload; }, Life());
    _btnWaitPanelTryAgain->AddListener(
        [this] {
            LeaveChat();
            _teamState = TeamState::Reload;
        },
        Life());
}

void TeamPage::Destroyed()
{
    _join.Cancel();
    _exchangesInbox->Clear();
    _myTeam->Clear();
}

// ---- which face shows ----

void TeamPage::OnMenuOpened()
{
    _txtUnlockLevel->SetText(_texts->GetText("UnlockFeatureAt", _unlockLevel + 1));
    if (IsLocked()) _teamTabController->ActivateItem(TeamFace::Locked);
    else if (IsInvited()) _teamTabController->ActivateItem(TeamFace::Invitation);
    else _teamState = TeamState::Reload;
}

bool TeamPage::IsLocked() const { return (*_userWallet)[BankId::Level] < _unlockLevel; }

bool TeamPage::IsInvited() const
{
    return (*_userWallet)[BankId::Level] == _unlockLevel && !_preferences->HasKey(LessonKey::Team);
}

void TeamPage::Update()
{
    switch (_teamState)
    {
    case TeamState::Reload: return ReloadRequirements();
    case TeamState::Check: return ExecuteCheckTasks().Forget();
    case TeamState::Show: return ExecuteShowTasks();
    case TeamState::Executing:
    case TeamState::PendUserInput: return;
    }
}

void TeamPage::ReloadRequirements()
{
    _inShow = false;
    _teamState = TeamState::Check;
    if (_myProfile->IsGuestProfile()) _sync->OnlineGet(*_myProfile).Forget();
    OnlineStorageObject* const needed[] = {_myTeam, _exchangesInbox, _userInventory};
    for (OnlineStorageObject* object : needed)
        if (_hasMissedNews || object->State == OnlineObjectState::Failed) _sync->OnlineGet(*object).Forget();
    _hasMissedNews = false;
}

Task<bool> TeamPage::CheckRequirements()
{
    bool isReady = true;
    if (_myProfile->IsGuestProfile()) isReady = co_await _myProfile->WaitToBeReady(Life());
    OnlineStorageObject* const needed[] = {_myTeam, _exchangesInbox, _userInventory};
    for (OnlineStorageObject* object : needed)
        if (!co_await object->WaitToBeReady(Life())) isReady = false;
    co_return isReady;
}

Task<> TeamPage::ExecuteCheckTasks()
{
    const CancelToken check = _check.Begin();
    _inShow = false;
    _teamState = TeamState::Executing;
    _teamTabController->ActivateItem(TeamFace::Check);
    SetActiveWaitPanel(false);

    const bool isReady = co_await CheckRequirements();
    if (check.IsCancelled()) co_return;
    if (isReady) _teamState = TeamState::Show;
    else ShowNoNetwork();
}

void TeamPage::ExecuteShowTasks()
{
    _teamState = TeamState::Executing;
    _inShow = true;
    UpdateTeamBadge();
    // An update of the team may have selected this face during the check, when the chat could not be joined yet.
    _teamTabController->ReleaseSelectedItem();
    if (IsLocked()) _teamTabController->ActivateItem(TeamFace::Locked);
    else _teamTabController->ActivateItem(_membership->IsMember() ? TeamFace::HasTeam : TeamFace::NoTeam);
}

Task<> TeamPage::SetActivePanel()
{
    Log::Info("Team2: {0}", _membership->IsMember());
    if (IsLocked() || (IsInvited() && !_inShow)) co_return;

    const bool isReady = co_await CheckRequirements();
    // While the tab says "no network", a team that could be read again is reason for a new try as well. Only a try
    // joins the chat, so the invitation gives way to one too.
    const TabItem* face = _teamTabController->SelectedItem();
    const bool showsInvitation = face && face->ItemName == TeamFace::Invitation;
    if (!isReady || showsInvitation || _teamState == TeamState::PendUserInput)
    {
        _teamState = TeamState::Reload;
        co_return;
    }
    UpdateTeamBadge();
    const bool isMember = _membership->IsMember();
    if (isMember && _membership->TeamId() != _chatTeamId) _teamTabController->ReleaseSelectedItem();
    _teamTabController->ActivateItem(isMember ? TeamFace::HasTeam : TeamFace::NoTeam);
}

void TeamPage::ShowNoNetwork()
{
    _inShow = false;
    _teamState = TeamState::PendUserInput;
    _teamTabController->ActivateItem(TeamFace::NoNetwork);
    LookForNetwork(_check.Begin()).Forget();
}

// The player need not ask for another try.
Task<> TeamPage::LookForNetwork(CancelToken check)
{
    constexpr double Pause = 10;  // seconds
    do {
        co_await Delay(Pause, check);
    } while (!(co_await _sync->OnlineGet(*_myTeam)).IsSuccessful());
    if (!check.IsCancelled()) _teamState = TeamState::Reload;
}

void TeamPage::ReloadTeam()
{
    ForgetTeam();
    _teamTabController->ActivateItem(TeamFace::Check);
    _teamState = TeamState::Reload;
}

void TeamPage::RecheckTeam()
{
    ForgetTeam();
    _teamState = TeamState::Check;
}

void TeamPage::ForgetTeam()
{
    _inShow = false;
    _check.Cancel();
    LeaveChat();
    _myTeam->Clear();
    _exchangesInbox->Clear();
}

// ---- the chat ----

Task<> TeamPage::OnPageSwitched()
{
    if (!_inShow) co_return;
    Log::Info("HasTeam: {0}", _membership->IsMember());
    if (!_membership->IsMember()) co_return LeaveChat();
    Log::Info("Role: {0}", TeamRoleKey(_membership->Me()->Role));

    const CancelToken join = _join.Begin();
    _chatTeamId = _membership->TeamId();
    SetActiveWaitPanel(true);
    StartTryAgainTimer(join).Forget();
    const bool isJoined = co_await _chatPanel->JoinTeamChat(join);
    if (join.IsCancelled()) co_return;

    _join.Cancel();
    SetActiveWaitPanel(false);
    const bool hadFailed = std::exchange(_hasJoinFailed, !isJoined);
    if (isJoined) co_return;
    LeaveChat();
    // The check passes on a team that was read earlier, so trying after every failure would never end.
    if (!hadFailed) _teamState = TeamState::Check;
    else
    {
        _hasMissedNews = true;  // the player may no longer be in that team
        ShowNoNetwork();
    }
}

Task<> TeamPage::StartTryAgainTimer(CancelToken join)
{
    constexpr double Patience = 10;  // seconds
    co_await Delay(Patience, join);
    _btnWaitPanelTryAgain->Owner().SetActive(true);
}

void TeamPage::LeaveChat()
{
    _join.Cancel();
    _chatTeamId.clear();
    SetActiveWaitPanel(false);
    _chatPanel->LeaveTeamChat();
}

// The team is kept meanwhile: this may happen in a level, whose win still counts for it.
void TeamPage::OnConnectionLost()
{
    LeaveChat();
    _hasMissedNews = true;
    _teamState = TeamState::Reload;
}

void TeamPage::SetActiveWaitPanel(bool active)
{
    _waitPanel->SetActive(active);
    _btnWaitPanelTryAgain->Owner().SetActive(false);
}

// ---- the badge on the tab ----

void TeamPage::UpdateTeamBadge()
{
    if (!_inShow || IsLocked() || _membership->HasAskedToJoin(_membership->TeamId())) return;
    const std::string userId = _membership->UserId();
    const auto helps = std::ranges::count_if(_exchangesInbox->Items,
        [&](const ExchangeItem& request) { return request.RequesterId != userId && request.DonatedAmount == 0; });
    _teamBadgeUpdates->Publish({int(helps) + _membership->GetJoinRequests(), _membership->IsRequestGiftAvailable()});
}

void TeamPage::Fields(FieldList& f)
{
    f.FIELDS(_unlockLevel, _teamTabController, _chatPanel, _txtUnlockLevel, _waitPanel, _btnWaitPanelTryAgain,
        _btnTryAgain, _btnJoinTeam);
}
