#pragma once
#include "Common/Level/CurrentLevel.h"
#include "Common/Level/LevelResults.h"
#include "Common/Level/LevelsData.h"
#include "Common/Menu/PlayerLevels.h"
#include "Common/Scenes/LoadingPanel.h"
#include "Common/Scenes/VelmoraScenes.h"
#include "Common/Text/DynamicTexts.h"
#include "Engine/Draw/Pictures/Picture.h"
#include "Engine/Motion/Motions.h"
#include "Framework/Bank/BankDef.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Storage/SeagullGiftData.h"
#include "Framework/Storage/WinStreakData.h"
#include "Framework/Sync/IStorageApi.h"
#include "Framework/Time/IOnlineTime.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include "Gameplay/Pieces/ICharacterManager.h"
#include "Gameplay/Pieces/ItemsCollection.h"

class AnimatedDialog;

// What everything around the board uses of the game.
class HudServices : public Object
{
public:
    explicit HudServices(Scope& scene);

    UserWallet& Wallet;
    const BankDef& Bank;
    IBankApi& BankApi;
    IStorageApi& Storage;
    const IOnlineTime& Time;
    CurrentLevel& Level;
    LevelResults& Results;
    const LevelsData& Levels;
    const ::PlayerLevels& PlayerLevels;
    const DynamicTexts& Texts;
    PlayerPrefsPro& Preferences;
    LoadingPanel& Loading;
    VelmoraScenes& Scenes;
    Topic<DoneLoadGame>& LevelLoaded;
    SeagullGiftData& Gift;
    WinStreakData& Streak;
    const ItemsCollection& Items;

    int64_t Now() const { return Time.UtcNowOffset(); }                           // Unix seconds
    bool IsTutorialLevel() const;                                                 // the one that is played
    bool IsRegularLevel(int level) const { return level < Levels.LevelCount(); }  // else a stage after the last one
    std::string LevelTitle() const;                                               // "Level 12"
    std::string LevelTitle(const std::string& difficulty) const;                  // and ": Hard" in a colour of its own
    std::string DifficultyTitle(LevelDifficulty difficulty) const;                // "Hard"; none for easy ones
    void Say(std::string_view key) const;                                         // a short message over everything
    std::string Number(int64_t value) const { return _language.Number(value); }   // as the language writes it
    std::string TimeLeft(int64_t seconds) const;                                  // "12:40"
    PictureRef IconOf(Core::PieceId piece) const;

    // The character beside the board, if there is one.
    void Animate(CharacterAnimation state) const;
    bool IsCharacterNervous() const;

    // These tasks leave the level from its last dialog, and run on after dialog and level have gone.
    Task<> GoToMenu(Ref<AnimatedDialog> from);
    Task<> LoadLevel(AnimatedDialog& from);  // behind an overlay that the caller holds

private:
    Scope& _scene;
    Motions& _motions;
    const Language& _language;
};
