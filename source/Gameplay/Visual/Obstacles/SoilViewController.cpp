#include "Gameplay/Visual/Obstacles/SoilViewController.h"
#include "Engine/Data/Assets.h"
#include <cmath>

void SoilViewController::Created()
{
    ShelfViewController::Created();
    Piece()->BackToPool.Subscribe(Life(), [this](const PieceReturned&) { _centerSet = false; });
}

void SoilViewController::Fields(FieldList& f)
{
    ShelfViewController::Fields(f);
    f.FIELDS(_destroyAnim, _delayBetweenDestroy, _destroySFX);
}

// The cell that was hit has left the board by now: only its outline knows the place. A drill destroys the soil through
// no cell in particular.
void SoilViewController::ShowDestroyEffects()
{
    if (std::exchange(_centerSet, true)) return;
    Vector2Int center = Piece()->Coord();
    for (const Ref<ShelfView>& view : Views())
        if (view && Piece()->HitedChild && view->CellId() == Piece()->HitedChild->Id) center = view->Coord;
    ShowDestroyParticles(center).Forget();
}

Task<> SoilViewController::ShowDestroyParticles(Vector2Int center)
{
    constexpr int LastRing = 10;
    size_t removed = 0;
    for (int radius = 0; radius <= LastRing; ++radius)
    {
        removed += size_t(DestroyNeighbors(center, radius));
        if (removed >= Views().size()) break;
        co_await Delay(_delayBetweenDestroy / 1000.0, Owner().Use());
    }
    _destroyAnim->SetAfterPlayDynamicWaitCompleted();
}

int SoilViewController::DestroyNeighbors(Vector2Int center, int radius)
{
    int removed = 0;
    for (const Ref<ShelfView>& view : Views())
    {
        if (!view || view->Destroyed) continue;
        const Vector2Int way = view->Coord - center;
        if (std::hypot(way.X, way.Y) > radius) continue;
        DestroyShelf(*view);
        ++removed;
    }
    if (removed == 0) return 0;
    CloseOutline();
    if (_destroySFX) _destroySFX->PlayForget();
    return removed;
}

void SoilViewController::CloseOutline()
{
    for (const Ref<ShelfView>& view : Views())
        if (view && !view->Destroyed) view->SetShelfParts(Views());
}
