#pragma once
#include "Common/Progress/MiniGameNames.h"
#include "Framework/Bank/BankItem.h"
#include "Framework/SDictionary.h"
#include "Framework/Utility/AddressableLoader.h"

// The offer of a game at a level.
struct MiniGameLevelData
{
    int Level = 0;  // levels won
    int Difficulty = 0;
    MiniGameNames Game{};
    void Fields(FieldList& f) { f("Level", Level)("Difficulty", Difficulty)("Game", Game); }
};

// What the menu knows of one game: an asset.
struct MiniGameData
{
    std::string Title, Description, ButtonText;  // keys of texts
    AddressableLoader Game;                      // its template
    std::vector<BankItem> Prize;                 // an endless game pays its score of each
    bool SpriteThumbnail = true;                 // else the thumbnail is a template
    AddressableLoader Thumbnail;

    void Fields(FieldList& f) { f.FIELDS(Title, Description, ButtonText, Game, Prize, SpriteThumbnail, Thumbnail); }
};
using MiniGameRef = std::shared_ptr<const MiniGameData>;

// All games, and the levels that offer them: an asset.
struct MiniGameCatalogue
{
    std::vector<MiniGameLevelData> LevelBaseMiniGames;
    SDictionary<MiniGameNames, MiniGameRef> MiniGamesData;
    SDictionary<std::string, MiniGameRef> DevelopmentGames;  // by name; only the launcher reaches them

    void Fields(FieldList& f) { f.FIELDS(LevelBaseMiniGames, MiniGamesData, DevelopmentGames); }
};
