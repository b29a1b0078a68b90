#pragma once
#include "Common/Network/ConnectingDialog.h"
#include "Engine/Services/Service.h"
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

    Service<IOutsideSignIn> _outside;
    Service<IUsersApi> _usersApi;
    Service<MyProfile> _myProfile;
    Service<IStorageSync> _storageSync;
    Service<PlayerPrefsPro> _preferences;
    Service<AccountRestart> _restart;
    Service<ConnectingDialog::Factory> _connectingDialogFactory;
    Service<Toast> _toast;
    Service<DynamicTexts> _dynamicTexts;
    Service<AnalyticsManager> _analytics;
    Service<Topic<NeedFriendsUpdate>> _needFriends;
};
