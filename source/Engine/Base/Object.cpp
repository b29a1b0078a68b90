#include "Engine/Base/Object.h"

Object::Object() : _memory(_builder) {}

Object::~Object()
{
    EndLife();
    _life->Drop();
}

CancelState* Object::LifeState() const
{
    if (!_life) (_life = new CancelState)->Hold();
    return _life;
}

void Object::EndLife()
{
    if (_life) _life->Cancel();
    else _life = CancelState::Always();
}
