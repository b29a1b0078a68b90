#pragma once
#include "Engine/Data/Names.h"

// What a piece can be shown doing, one at a time.
enum class PieceAnimation : int {
    Start = 2,
    Idle = 4,
    Damage = 8,
    Destroy = 16,
    Launch = 32,
    Merge = 64,
    Fall = 128,
    Sit = 256,
    Hint = 512,
    MoveFailed = 1024,
    MatchFailed = 2048,
    Deactive = 4096,
    PreLaunch = 8192,
    PostLaunch = 16384,
    PreDestroy = 32768,
    Selected = 65536,
    LaunchBlue = 131072,
    LaunchGreen = 262144,
    LaunchYellow = 524288,
    LaunchRed = 1048576,
    LaunchPurple = 2097152,
    LaunchNormalRandom = 4194304,
    PostDestroy = 8388608,
    Hit = 16777216,
    CreatePiece = 33554432,
    DamagableState = 67108864,
};
const NameTable& NamesOf(PieceAnimation);
