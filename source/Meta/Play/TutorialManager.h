#pragma once
#include "Meta/Play/GiftPowerUpDialog.h"

class FlightTargets;
class IBankApi;
class LoadingPanel;
class PlayerPrefsPro;
struct PowerUpsSettings;

namespace Meta
{
// Gives the player a few of each power-up after the win that unlocks it. A service of the menu.
class TutorialManager : public Object
{
public:
    // True when a gift was due and has been shown. It is still due when the game was ended right after the win.
    Task<bool> GiftPowerUp();
    Task<> ShowPowerUpUnlockDialog(Core::PowerUpType type);  // lowers the input blocker for as long as it takes

private:
    Task<bool> Grant(std::string powerUp);  // by its name in the wallet

    Service<const PowerUpsSettings> _data;
    Service<PlayerPrefsPro> _preferences;
    Service<GiftPowerUpDialog::Factory> _factory;
    Service<IBankApi> _bankApi;
    Service<LoadingPanel> _loading;
    Service<const FlightTargets> _targets;
};
}  // namespace Meta
