#pragma once
#include "Engine/Services/Service.h"
#include "Engine/Tasks/Task.h"
#include "MiniGames/Arcade/MiniGameCatalogue.h"
#include <map>

class IBankApi;
class ProgressionDataManager;
class UserWallet;
struct IRemoteTexts;

// Which level offers which game, which game is played next, and what a win or a skip does to the offers.
class MiniGamesCollection : public Object, public IStart
{
public:
    MiniGamesCollection(const MiniGameCatalogue& catalogue, const UserWallet& wallet, IBankApi& bankApi,
        ProgressionDataManager& progression, IRemoteTexts& configs);

    std::optional<MiniGameLevelData> CurrentData;  // the offer that the last CheckLevel found

    MiniGameRef CheckLevel(int level);  // the game that the level offers now, which is then selected; or none
    MiniGameRef GetGame();              // the selected one; without a selection, that of the player's level
    void SetGameTemp(MiniGameRef game) { _current = std::move(game); }  // selects it, whatever the level offers

    // Both end the offer of the player's level.
    void SkipMiniGame();
    void SetWin();

private:
    void Start() override { GetConfigs().Forget(); }
    Task<> GetConfigs();
    std::optional<MiniGameLevelData> OfferAt(int level) const;
    void UpdateUserWallet(const char* reason);

    const MiniGameCatalogue& _catalogue;
    const UserWallet& _wallet;
    IBankApi& _bankApi;
    ProgressionDataManager& _progression;
    IRemoteTexts& _configs;

    std::vector<MiniGameLevelData> _offers;  // the catalogue's, until the operators send others
    MiniGameRef _current;
    std::map<MiniGameNames, int> _skipCount;  // in this run of the program
};
