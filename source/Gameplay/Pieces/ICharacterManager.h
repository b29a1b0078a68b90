#pragma once
#include "Engine/Tasks/Task.h"

// What the character beside the board can do; one bit each.
enum class CharacterAnimation : uint32_t {
    None = 0,
    Idle = 2,
    OtherIdle = 4,
    Happy = 8,
    Sad = 16,
    Nervous = 32,
    SupperHappy = 64,
    Start = 128,
    SadIdle = 256,
    Cry = 512,
    CryIdle = 1024,
    NervousIdle = 2048,
    ConsumeMove = 4096,
    ConsumeMoveIdle = 8192,
    LaunchBooster = 16384,
    LaunchBoosterIdle = 32768,
    BombRocket = 65536,
    DiscoDisco = 131072,
    BuyExtraMove = 262144,
    SupperHappyIdle = 524288,
    SupperHappyToIdle = 1048576,
    NervousToIdle = 2097152,
    Seabird = 4194304,
    BombBomb = 8388608
};

class ICharacterManager
{
public:
    virtual ~ICharacterManager() = default;
    virtual bool IsNervous() const = 0;
    virtual Task<> SetAnimState(CharacterAnimation state) = 0;  // a request: its mood may refuse it
};
