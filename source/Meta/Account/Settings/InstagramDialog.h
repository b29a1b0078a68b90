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

    void Init(IBankApi& bankApi, GameRewardAnimations& gameRewardAnimations, LoadingPanel& loading,
        Topic<SwitchTabIndex>& switchTab, Device& device, AccountAddresses& addresses);
    void Created() override;
    void Fields(FieldList& f) override { f("_btnFollow", _btnFollow); }

private:
    Task<> BtnFollowInstaClick();

    Ref<Button> _btnFollow;
    IBankApi* _bankApi = nullptr;
    GameRewardAnimations* _gameRewardAnimations = nullptr;
    LoadingPanel* _loading = nullptr;
    Topic<SwitchTabIndex>* _switchTabPub = nullptr;
    Device* _device = nullptr;
    AccountAddresses* _addresses = nullptr;
};
