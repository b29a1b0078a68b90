#pragma once
#include "Common/Network/ConnectingDialog.h"
#include "Meta/Account/SignIn/IOutsideSignIn.h"

class AccountRestart;
class AnalyticsManager;
class DynamicTexts;
class IStorageSync;
class MyProfile;
class PlayerPrefsPro;
class Toast;
struct NeedFriendsUpdate;

// Links the player's account to an outside one, or moves the device to the account that is linked to it already. A
// service.
class AccountLink : public Object
{
public:
    using Answer = ResponseOf<LinkResponseDTO>;

    AccountLink(IOutsideSignIn& outside, IUsersApi& usersApi, MyProfile& myProfile, IStorageSync& storageSync,
        PlayerPrefsPro& preferences, AccountRestart& restart, ConnectingDialog::Factory& connectingDialogFactory,
        Toast& toast, DynamicTexts& dynamicTexts, AnalyticsManager& analytics, Topic<NeedFriendsUpdate>& needFriends);

    // NotLinked when the player or the outside service gave up; a failure is told, and may be tried again whatever the
    // server has done; after SwitchAccount the menu is gone already.
    Task<Answer> SignIn(SignInProvider provider);
    bool HasLink(const SignInProvider& provider) const;
    static bool IsLinked(const Answer& answer)
    {
        return answer.IsSuccessful() && answer.Result.Status == LinkStatus::Linked;
    }

private:
    Task<Answer> Link(SignInProvider provider);
    Task<> RecordLink(SignInProvider provider, std::string customId);

    IOutsideSignIn& _outside;
    IUsersApi& _usersApi;
    MyProfile& _myProfile;
    IStorageSync& _storageSync;
    PlayerPrefsPro& _preferences;
    AccountRestart& _restart;
    ConnectingDialog::Factory& _connectingDialogFactory;
    Toast& _toast;
    DynamicTexts& _dynamicTexts;
    AnalyticsManager& _analytics;
    Topic<NeedFriendsUpdate>& _needFriends;
};
