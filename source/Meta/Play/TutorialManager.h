#pragma once

#include "Meta/Play/GiftPowerUpDialog.h"

class IBankApi;
class LoadingPanel;
struct LevelResults;
struct PowerUpsSettings;

namespace Meta
{
// Gives the player a few of each power-up after the win that unlocks it. A service of the menu.
class TutorialManager : public Object
{
public:
    TutorialManager(const PowerUpsSettings& data, const LevelResults& results, GiftPowerUpDialog::Factory& factory,
        IBankApi& bankApi, LoadingPanel& loading)
        : _data(data), _results(results), _factory(factory), _bankApi(bankApi), _loading(loading)
    {}

    // True when a gift was due and has been shown. It keeps no record: ask once for each level result.
    Task<bool> GiftPowerUp();
    Task<> ShowPowerUpUnlockDialog(Core::PowerUpType type);  // lowers the input blocker for as long as it takes

private:
    const PowerUpsSettings& _data;
    const LevelResults& _results;
    GiftPowerUpDialog::Factory& _factory;
    IBankApi& _bankApi;
    LoadingPanel& _loading;
};
}  // namespace Meta
