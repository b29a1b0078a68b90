#include "Gameplay/Pieces/Effects/PieceParticle.h"
#include "Engine/Base/Log.h"
#include "Gameplay/Pieces/Effects/CustomEffectFactory.h"

void PieceParticle::InstantiateEffect(Vector3 place)
{
    CustomEffectFactory* effects = _pieceView ? _pieceView->EffectFactory() : nullptr;
    if (PooledEffect* effect = effects ? effects->Create(id) : nullptr) effect->Owner().SetPosition(place);
    else Log::Info("Id: {0}", NameOf(id));
}

void PieceParticle::Actions(ActionList& a)
{
    a("InstantiateEffect", static_cast<void (PieceParticle::*)()>(&PieceParticle::InstantiateEffect));
}
