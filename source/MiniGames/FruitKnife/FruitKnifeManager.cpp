#include "MiniGames/FruitKnife/FruitKnifeManager.h"
#include "Engine/Interface/Button.h"
#include "Engine/Motion/Tween.h"
#include "MiniGames/Arcade/Movers/ThrowingPieces.h"
#include "MiniGames/Arcade/ObjectPooler.h"

void FruitKnifeManager::Fields(FieldList& f)
{
    f.FIELDS(_btnThrow, _pieces, _pieceEnds);
    f("obje", _thrown)("end", _end)("power", _power)("Dura", _seconds)("numJumps", _numJumps)("snap", _snap);
}

void FruitKnifeManager::Created()
{
    _start = _thrown->LocalPosition();
    _btnThrow->AddListener([this] { MoveIt(); }, Life());
}

void FruitKnifeManager::MoveIt()
{
    if (_throw.IsRunning()) return;
    _throw = LocalJump(*_thrown, _end, _power, _numJumps, _seconds, {.Curve = Linear, .Whole = _snap});
    _throw.OnEnd([this] { FlyApart(); });
}

void FruitKnifeManager::FlyApart()
{
    constexpr int PoolTag = 0;
    for (const Vector3& end : _pieceEnds)
        _pieces->GetObject(PoolTag).Get<ThrowingPieces>().Spawn(_end, _end + end, _power / 3, 1, _seconds / 2);
    _thrown->SetLocalPosition(_start);
    Scale(*_thrown, 0, 0.3, {.Curve = OutBack, .From = true});
}
