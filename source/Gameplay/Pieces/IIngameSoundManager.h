#pragma once
#include "Engine/Base/EnumNames.h"
#include "Engine/Data/Names.h"
#include <cstdint>

enum class SoundType : uint8_t {
    BombStart,
    BombLaunch,
    DiscoStart,
    DiscoDestroy,
    DiscoLaunch,
    PropellerStart,
    PropellerDestroy,
    PropellerLaunch,
    RocketStart,
    RocketLaunch,
    BombBombPreLaunch,
    EndGameBoosters,
    CoinTargetDestroy,
    CoinTargetCollect,
};
const NameTable& NamesOf(SoundType);

enum class GameState : uint8_t { Start, PlayTime, End };  // phases of a level with sounds of their own
const NameTable& NamesOf(GameState);

// The sounds of the board. A board without one is silent.
class IIngameSoundManager
{
public:
    virtual ~IIngameSoundManager() = default;
    virtual void SetState(GameState state) = 0;
    virtual void PlaySound(SoundType id) = 0;
};
