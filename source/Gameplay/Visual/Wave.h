#pragma once
#include "Common/Sound/AudioPlayer.h"
#include "Gameplay/Visual/AnimationHandler.h"

// Destruction that spreads from a place: what a blast hits is shown hit when the wave gets there.
struct Wave
{
    Vector2 Centre;                        // cells
    float Speed = 12;                      // cells a second; 0: everywhere at once
    float DamageLead = 0;                  // cells by which mere damage runs ahead
    AssetRef<AudioPlayer> NormalPieceSFX;  // with every plain piece that goes

    // All begin to wait at once. A piece is as far away as it stands now.
    struct Hits
    {
        AnimationHandler::Tasks Struck, Launched;
    };
    Hits Play(GridView& grid, const AnimationHandler& handlers, const Core::Change& blast) const;
};
