#include "MiniGames/Arcade/Movers/ThrowingPieces.h"
#include "Engine/Motion/Tween.h"
#include "MiniGames/Arcade/ObjectPooler.h"

void ThrowingPieces::Spawn(Vector3 position, Vector3 end, float power, int numJumps, double seconds)
{
    Owner().SetLocalPosition(position);
    Owner().SetActive(true);
    _throw = LocalJump(Owner(), end, power, numJumps, seconds, {.Curve = Linear});
    _throw.OnEnd([this] { BackToPool(); });
}

void ThrowingPieces::BackToPool()
{
    if (!Owner().IsActiveSelf()) return;
    _throw.Kill();
    Owner().SetActive(false);
    Owner().Parent()->Get<ObjectPooler>().BackToPool(Owner(), _poolTag);
}
