#pragma once
#include "Common/Dialogs/AnimatedUI.h"

class Device;
class GameRewardAnimations;
class IBankApi;
class LoadingPanel;
struct AccountAddresses;
struct SwitchTabIndex;

// Pays coins for following the game's page. The opener must make sure that this happens only once.
class InstagramDialog : public AnimatedUIAsync<InstagramDialog>
{
public:
    static constexpr const char* FollowedId = "FollowInsta";  // in the wallet, once the coins were taken

    void Created() override;
    void Fields(FieldList& f) override { f.FIELDS(_btnFollow); }

private:
    Task<> BtnFollowInstaClick();

    Ref<Button> _btnFollow;
    Service<IBankApi> _bankApi;
    Service<GameRewardAnimations> _gameRewardAnimations;
    Service<LoadingPanel> _loading;
    Service<Topic<SwitchTabIndex>> _switchTabPub;
    Service<Device> _device;
    Service<AccountAddresses> _addresses;
};
