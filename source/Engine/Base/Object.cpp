#include "Engine/Base/Object.h"
#include "Engine/Base/Errors.h"

Object::Object() : _memory(_builder) {}

Object::~Object()
{
    EndLife();
    _life->Drop();
}

std::string Object::Describe() const { return ShortTypeName(typeid(*this)); }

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
