#include "Gameplay/Visual/Obstacles/Health/GrapeBoxHealth.h"
#include "Gameplay/Pieces/Health/PieceHealth.h"

void GrapeBoxHealth::Created()
{
    Owner().Get<PieceHealth>().Changed.Subscribe(
        Life(), [this](const HealthChanged& change) { UpdateHealth(change.Health); });
    Owner().Get<PieceView>().BackToPool.Subscribe(Life(), [this](const PieceReturned&) {
        _clips.Cancel();
        _deActive = false;
    });
}

void GrapeBoxHealth::Fields(FieldList& f) { f.FIELDS(_skeletonAnimation, _AnimList, DeActiveAnim); }

void GrapeBoxHealth::UpdateHealth(int health)
{
    if (!_deActive) _clips.PlayForHealth(*_skeletonAnimation, _AnimList, health);
}

void GrapeBoxHealth::Deactivate()
{
    _deActive = true;
    _clips.Play(*_skeletonAnimation, DeActiveAnim);
}
