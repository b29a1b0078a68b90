#include "MiniGames/Flappy/FlappyMover.h"
#include "Engine/Data/EnumTable.h"
#include "Engine/Physics/Body.h"
#include "MiniGames/Flappy/FlappyUI.h"

const NameTable& NamesOf(FlappyObjectType) { return EnumTable<FlappyObjectType>(); }

void FlappyMover::Fields(FieldList& f)
{
    ObjectMover::Fields(f);
    f.FIELDS(Type, CoinPos);
}

void FlappyMover::Spawn(Vector3 position, float timeScale, float xOut, const FlappyUI& counters)
{
    _counters = counters;
    ObjectMover::Spawn(position);
    if (auto* body = Owner().Find<Body>()) body->Simulated = true;
    MoveSpeedBase(xOut, -1, 1, timeScale);
}

void FlappyMover::Collect()
{
    Owner().Get<Body>().Simulated = false;  // on its way it may pass the bird again
    FlyAway(Type == FlappyObjectType::Coin ? _counters->GetCoinPos() : _counters->GetBoosterPos(),
        _counters->CollectAnimationTime);
}
