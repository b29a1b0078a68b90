#include "Gameplay/Visual/Obstacles/CurtainParticle.h"
#include "Gameplay/Pieces/Effects/CustomEffectFactory.h"

void CurtainParticle::InstantiateEffect()
{
    const auto* piece = Owner().FindInParents<PieceView>();
    CustomEffectFactory* effects = piece ? piece->EffectFactory() : nullptr;
    if (!effects) return;
    const EffectType type = _curtainView->IsTopNeighborCurtain() ? EffectType::CurtainChildDestroyParticle
                                                                 : EffectType::CurtainDestroyParticle;
    if (PooledEffect* effect = effects->Create(type)) effect->Owner().SetPosition(Owner().Position());
}
