#include "Gameplay/Pieces/CurtainParticle.h"
#include "Gameplay/Pieces/EffectFactory.h"

void CurtainParticle::InstantiateEffect()
{
    IEffectFactory* effects = _pieceView ? _pieceView->EffectFactory() : nullptr;
    if (!effects) return;
    const auto& cells = _pieceView->VisualChildrens;
    for (const Ref<PieceView>& cell : cells)
    {
        if (!cell) continue;
        const Vector2Int above = cell->Coord() + Vector2Int{0, -1};
        bool isBelow =
            std::ranges::any_of(cells, [&](const Ref<PieceView>& other) { return other && other->Coord() == above; });
        if (PooledEffect* effect =
                effects->Create(isBelow ? EffectType::CurtainChildDestroyParticle : EffectType::CurtainDestroyParticle))
            effect->Owner().SetPosition(cell->Owner().Position());
    }
}
