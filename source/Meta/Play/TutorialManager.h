#pragma once
#include "Meta/Play/GiftPowerUpDialog.h"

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
    TutorialManager(const PowerUpsSettings& data, PlayerPrefsPro& preferences, GiftPowerUpDialog::Factory& factory,
        IBankApi& bankApi, LoadingPanel& loading)
        : _data(data), _preferences(preferences), _factory(factory), _bankApi(bankApi), _loading(loading)
    {}

    // True when a gift was due and has been shown. It is still due when the game was ended right after the win.
    Task<bool> GiftPowerUp();
    Task<> ShowPowerUpUnlockDialog(Core::PowerUpType type);  // lowers the input blocker for as long as it takes

private:
    Task<bool> Grant(std::string powerUp);  // by its name in the wallet

    const PowerUpsSettings& _data;
    PlayerPrefsPro& _preferences;
    GiftPowerUpDialog::Factory& _factory;
    IBankApi& _bankApi;
    LoadingPanel& _loading;
};
}  // namespace Meta
