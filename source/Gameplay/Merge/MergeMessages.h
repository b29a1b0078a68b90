#pragma once
#include "Common/Menu/MenuMessages.h"
#include "Engine/Base/Vector2Int.h"
#include "Engine/Scene/SceneObject.h"

// What the merge screen and its board tell each other; AddMergeItem, ChangeMergeEpisode and MergeEggUnlocked are also
// heard elsewhere and stand in MenuMessages.h. All topics live in the project's scope.

struct NeedMergeItem  // an egg for the board, answered with AddMergeItem; or, with the id "Gem", gems to be shown
{
    std::string ItemId;
    bool BulkAdd = false;          // the magnet adds it
    int Count = 0;                 // of gems, which the wallet holds already
    Ref<SceneObject> Target = {};  // where the gems are shown
};
struct NeedAutoMergeUpdate  // the magnet starts or stops
{
    bool Active = false;
};
struct UpdateAutoMergeAvailableInGrid  // answered at once with AutoMergeAvailableInGrid
{};
struct AutoMergeAvailableInGrid
{
    bool IsAvailable = false;  // two free items are alike
    bool IsRequested = false;  // false: the running magnet tells it
};
struct MergePrizeClaimed  // a prize of the episode
{};
struct NeedTileUnlock
{
    std::vector<Vector2Int> Coords;
    std::string EpisodeId = {};  // the boards of other episodes ignore it; empty: whichever is shown
};
struct NeedTrailItem  // a light flies between two places of the screen, in pixels
{
    Vector3 StartPosition, EndPosition;
};
