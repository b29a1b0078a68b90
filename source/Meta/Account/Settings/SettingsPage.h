#pragma once
#include "Common/Dialogs/AnimatedUI.h"

class AudioVolumeSettings;
class ChangeNameDialog;
class ContactUsDialog;
class DynamicTexts;
class IBankApi;
class InstagramDialog;
class Language;
class PlayerPrefsPro;
class PrivacyDialog;
class ReportDialog;
class SettingsDialog;
class SignInDialog;
class TabController;
class Toast;
class Toggle;
class UserWallet;
struct AccountAddresses;
struct DevelopmentBuild;
struct DoneWalletUpdate;
struct SwitchTabIndex;

// The player's switches, and the ways to their account and to the operators. It closes when the menu changes its tab.
class SettingsPage : public AnimatedUIAsync<SettingsPage>
{
public:
    void Created() override;
    void Fields(FieldList& f) override;

private:
    template <class Dialog> void Opens(Button& button, const Service<SpawnableFactoryAsync<Dialog>>& factory);
    void WireVolume(Toggle& toggle, const std::string& mixerKey);
    void WireHints();
    void WireLanguage();
    void WireGifts();
    void SelectLanguage(const std::string& code);
    void BtnFreeLiveClicked();
    void CheckInstaFollowState();

    Ref<Toggle> _toggleMusic, _toggleSound, _toggleHint;
    Ref<Button> _btnEn, _btnFa;
    Ref<TabController> _languageTabs;  // named by the languages' codes
    Ref<Button> _btnChangeName, _btnSignIn, _btnProgress, _btnInstagram, _btnContactUs, _btnReport, _btnPrivacy;
    Ref<Button> _btnFreeLive, _btnFreeCoin;  // for developers

    Service<AudioVolumeSettings> _volumes;
    Service<PlayerPrefsPro> _preferences;
    Service<Language> _language;
    Service<UserWallet> _wallet;
    Service<IBankApi> _bankApi;
    Service<Toast> _toast;
    Service<DynamicTexts> _texts;
    Service<Topic<DoneWalletUpdate>> _walletUpdate;
    Service<Topic<SwitchTabIndex>> _switchTab;
    Service<DevelopmentBuild> _devBuild;
    Service<const AccountAddresses> _addresses;
    Service<SpawnableFactoryAsync<ChangeNameDialog>> _changeName;
    Service<SpawnableFactoryAsync<SignInDialog>> _signIn;
    Service<SpawnableFactoryAsync<SettingsDialog>> _progress;
    Service<SpawnableFactoryAsync<InstagramDialog>> _instagram;
    Service<SpawnableFactoryAsync<ContactUsDialog>> _contactUs;
    Service<SpawnableFactoryAsync<ReportDialog>> _report;
    Service<SpawnableFactoryAsync<PrivacyDialog>> _privacy;
};
