#pragma once
#include "Common/Sound/AudioPlayer.h"
#include "Gameplay/Pieces/Animation/PieceAnimationData.h"
#include "Gameplay/Visual/Obstacles/ShelfViewController.h"

// Soil goes all at once: it crumbles ring after ring from the cell that took the last hit.
class SoilViewController : public ShelfViewController
{
public:
    void ShowDestroyEffects();  // for the soil's Destroy timeline

    void Created() override;
    void Fields(FieldList& f) override;
    void Actions(ActionList& a) override { a("ShowDestroyEffects", &SoilViewController::ShowDestroyEffects); }

private:
    Task<> ShowDestroyParticles(Vector2Int center);
    int DestroyNeighbors(Vector2Int center, int radius);  // answers how many cells went
    void CloseOutline();                                  // around the cells that are left

    Ref<PieceAnimationData> _destroyAnim;  // lasts until the last ring has gone
    int _delayBetweenDestroy = 200;        // milliseconds from ring to ring
    AssetRef<AudioPlayer> _destroySFX;
    bool _centerSet = false;  // it crumbles already
};
