#include "MiniGames/FruitKnife/FruitKnifeManager.h"
#include "Engine/Interface/Button.h"
#include "Engine/Motion/Tween.h"

void FruitKnifeManager::Fields(FieldList& f)
{
    f("_btnThrow", _btnThrow)("obje", _thrown)("end", _end)("power", _power)("Dura", _seconds);
    f("numJumps", _numJumps)("snap", _snap);
}

void FruitKnifeManager::Created()
{
    _btnThrow->AddListener([this] { MoveIt(); }, Life());
}

void FruitKnifeManager::MoveIt()
{
    if (!_throw.IsRunning())
        _throw = LocalJump(*_thrown, _end, _power, _numJumps, _seconds, {.Curve = Linear, .Whole = _snap});
}
