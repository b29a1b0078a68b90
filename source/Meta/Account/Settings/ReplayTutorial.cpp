#include "Meta/Account/Settings/ReplayTutorial.h"
#include "Common/Level/LevelsData.h"
#include "Common/Menu/PlayerLevels.h"
#include "Common/Menu/SettingKeys.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Utility/PlayerPrefsPro.h"

void ReplayTutorial(const UserWallet& wallet, const LevelsData& levels, PlayerPrefsPro& preferences, IBankApi& bank)
{
    const int played = wallet[BankId::TutorialLevel];
    if (played < levels.TutorialLevelCount) return;
    preferences.SetInt(SettingKey::ShowTutorial, 1);
    preferences.Save();
    const BankMeta meta = ReasonMeta("show_tutorial");
    bank.Exchange({{BankId::TutorialLevel, played}, meta}, {{PlayerLevels::TutorialReplays, 1}, meta}).Forget();
}
