#include "Meta/Play/TutorialManager.h"

#include "Common/Menu/DialogFlows.h"
#include "Common/Scenes/LoadingPanel.h"
#include "Common/Shop/Coins/PowerUpsSettings.h"
#include "Engine/Base/Log.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include "Meta/Rewards/FlightTargets.h"

static const PowerUpSettings* PowerUpUnlockedAt(int level, const PowerUpsSettings& powerUps)
{
    for (const auto& [type, powerUp] : powerUps.Settings)
        if (powerUp.UnlockLevel == level) return &powerUp;
    return nullptr;
}

Task<bool> Meta::TutorialManager::GiftPowerUp()
{
    const PowerUpSettings* powerUp =
        PowerUpUnlockedAt(_preferences->GetInt(PowerUpsSettings::ReachedLevelKey, -1), *_data);
    _preferences->DeleteKey(PowerUpsSettings::ReachedLevelKey);
    if (!powerUp) co_return false;

    // Without a network the server gets it later. The wallet shows it at once, so the menu does not wait for that.
    const Task<bool> granting = Grant(powerUp->Key());
    if (!granting.IsPending() && !co_await granting) co_return false;
    co_await _targets->LetLand();
    co_await ShowPowerUpUnlockDialog(powerUp->PowerUpType);
    co_return true;
}

Task<bool> Meta::TutorialManager::Grant(std::string powerUp)
{
    const BankItem gift{std::move(powerUp), GiftPowerUpDialog::GiftCount};
    const Response response = co_await Caught(_bankApi->Source(BankItemsDTO(gift).WithReason("gift")));
    if (!response.IsSuccessful()) Log::Error("Failed to Source PowerUp : {0}", response.ErrorMessage());
    co_return response.IsSuccessful();
}

Task<> Meta::TutorialManager::ShowPowerUpUnlockDialog(Core::PowerUpType type)
{
    const Ref<GiftPowerUpDialog> dialog = co_await _factory->Create();
    Task<> showing;
    {
        const TouchPass pass(_loading);
        showing = dialog->Show(type);
        co_await WaitUntilGone(*dialog);
    }
    co_await showing;  // a dialog opened while the gift flies would lie under the rest of the menu's sequence
}
