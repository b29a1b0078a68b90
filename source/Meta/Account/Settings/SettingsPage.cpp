#include "Meta/Account/Settings/SettingsPage.h"
#include "Common/Controls/TabController.h"
#include "Common/Dialogs/Toast.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Menu/SettingKeys.h"
#include "Common/ShellMessages.h"
#include "Common/Sound/AudioVolumeSettings.h"
#include "Common/Text/DynamicTexts.h"
#include "Engine/Interface/Toggle.h"
#include "Engine/Sound/MixerKeys.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include "Meta/Account/AccountAddresses.h"
#include "Meta/Account/Settings/InstagramDialog.h"
#include "Meta/Account/Settings/SettingsDialog.h"
#include "Meta/Account/SignIn/SignInDialog.h"
#include "Meta/Account/Support/ContactUsDialog.h"
#include "Meta/Account/Support/PrivacyDialog.h"
#include "Meta/Account/Support/ReportDialog.h"
#include "Meta/Widgets/ChangeNameDialog.h"

template <class Dialog> void SettingsPage::Opens(Button& button, const Service<SpawnableFactoryAsync<Dialog>>& factory)
{
    OnPress(button, [&factory]() -> Task<> { return factory->Create(); });
}

void SettingsPage::Created()
{
    AnimatedDialog::Created();
    _walletUpdate->Subscribe(Life(), [this](const DoneWalletUpdate&) { CheckInstaFollowState(); });
    _switchTab->Subscribe(Life(), [this](const SwitchTabIndex&) { CloseAnimated(); });
    WireVolume(*_toggleMusic, MixerKey::Music);
    WireVolume(*_toggleSound, MixerKey::Sound);
    WireHints();
    WireLanguage();
    WireGifts();
    Opens(*_btnChangeName, _changeName);
    Opens(*_btnSignIn, _signIn);
    Opens(*_btnProgress, _progress);
    Opens(*_btnInstagram, _instagram);
    Opens(*_btnContactUs, _contactUs);
    Opens(*_btnReport, _report);
    Opens(*_btnPrivacy, _privacy);
    CheckInstaFollowState();
}

void SettingsPage::WireVolume(Toggle& toggle, const std::string& mixerKey)
{
    toggle.Set(_volumes->GetVolume(mixerKey) > 0.5f, false);
    toggle.Changed.Subscribe(
        Life(), [this, mixerKey](bool isOn) { _volumes->SetVolume(mixerKey, isOn ? 1 : 0, 0, true); });
}

void SettingsPage::WireHints()
{
    _toggleHint->Set(_preferences->GetInt(SettingKey::Hints, 1) == 1, false);
    _toggleHint->Changed.Subscribe(Life(), [this](bool isOn) {
        _preferences->SetInt(SettingKey::Hints, isOn ? 1 : 0);
        _preferences->Save();
    });
}

void SettingsPage::WireLanguage()
{
    _languageTabs->ActivateItem(_language->Code());
    _btnEn->AddListener([this] { SelectLanguage("en"); }, Life());
    _btnFa->AddListener([this] { SelectLanguage("fa"); }, Life());
}

void SettingsPage::SelectLanguage(const std::string& code)
{
    _preferences->SetString(SettingKey::Locale, code);
    _preferences->Save();
    _languageTabs->ActivateItem(code);
    _language->Select(code);
    _walletUpdate->Publish();  // at which the menu's widgets word their captions anew
}

void SettingsPage::WireGifts()
{
    _btnFreeLive->Owner().SetActive(_devBuild->Value);
    _btnFreeCoin->Owner().SetActive(_devBuild->Value);
    _btnFreeLive->AddListener([this] { BtnFreeLiveClicked(); }, Life());
    _btnFreeCoin->AddListener(
        [this] {
            _bankApi->CurrenciesSource(BankItemsDTO({BankId::Coin, 1000}).WithReason("free_coin")).Forget();
        },
        Life());
}

void SettingsPage::BtnFreeLiveClicked()
{
    constexpr int FullHearts = 5;
    if ((*_wallet)[BankId::Heart] >= FullHearts) _toast->Show(_texts->GetText("LivesIsFull"));
    else _bankApi->CurrenciesSource(BankItemsDTO({BankId::Heart, 1}).WithReason("free_live")).Forget();
}

void SettingsPage::CheckInstaFollowState()
{
    _btnInstagram->Owner().SetActive(!_addresses->FollowPage.empty() && (*_wallet)[InstagramDialog::FollowedId] <= 0);
}

void SettingsPage::Fields(FieldList& f)
{
    f.FIELDS(_toggleMusic, _toggleSound, _toggleHint, _btnEn, _btnFa, _languageTabs, _btnChangeName, _btnSignIn,
        _btnProgress, _btnInstagram, _btnContactUs, _btnReport, _btnPrivacy, _btnFreeLive, _btnFreeCoin);
}
