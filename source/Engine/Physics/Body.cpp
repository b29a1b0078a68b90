#include "Engine/Physics/Body.h"
#include "Engine/Data/EnumTable.h"
#include "Engine/Interface/HitArea.h"
#include <box2d/box2d.h>

const NameTable& NamesOf(BodyKind) { return EnumTable<BodyKind>(); }

static b2Vec2 ToWorldVector(Vector2 v) { return {v.X, v.Y}; }
static Vector2 FromWorldVector(b2Vec2 v) { return {v.x, v.y}; }

static b2Fixture* AddFixture(b2Body& body, const HitArea& area, Vector2 scale)
{
    const b2Vec2 centre = ToWorldVector(area.Centre * scale);
    const Vector2 half = area.Size * Vector2{std::abs(scale.X), std::abs(scale.Y)} / 2;
    b2CircleShape circle;
    circle.m_p = centre;
    circle.m_radius = half.X;
    b2PolygonShape box;
    box.SetAsBox(half.X, half.Y, centre, 0);

    b2FixtureDef fixture;
    fixture.shape = area.Shape == HitShape::Circle ? static_cast<b2Shape*>(&circle) : &box;
    fixture.friction = 0.4f;
    return body.CreateFixture(&fixture);
}

void Body::Fields(FieldList& f) { f.FIELDS(Kind, Simulated, FixedRotation, Trigger, OneWay, Mass, GravityScale); }

void Body::Created()
{
    for (HitArea* area : Owner().All<HitArea>()) _shapes.push_back({*area});
}

void Body::OnEnabled() { _physics->Add(*this); }

void Body::OnDisabled()
{
    if (!_physics) return;  // the world was destroyed first, with all its bodies
    Withdraw();
    _physics->Remove(*this);
}

void Body::Withdraw()
{
    if (!_body) return;
    _body->GetWorld()->DestroyBody(_body);
    _body = nullptr;
    for (Shape& shape : _shapes) shape.Fixture = nullptr;
}

void Body::TakeChanges(b2World& world)
{
    if (!Simulated) return Withdraw();
    if (!_body)
    {
        _before = _shownAt = Owner().Position();
        b2BodyDef definition;
        definition.position = ToWorldVector(_shownAt);
        definition.angle = Radians(Owner().Rotation());
        definition.userData.pointer = reinterpret_cast<uintptr_t>(this);
        _body = world.CreateBody(&definition);
    }
    _body->SetType(Kind == BodyKind::Dynamic ? b2_dynamicBody : b2_staticBody);
    TakeShapes();
    TakePlace();
    if (Kind != BodyKind::Dynamic) return;

    _body->SetFixedRotation(FixedRotation);
    const b2MassData mass{Mass, {0, 0}, Mass / 6};  // it turns like a square of one unit
    _body->SetMassData(&mass);
    _body->SetGravityScale(GravityScale);
    _body->SetLinearVelocity(ToWorldVector(Velocity));
    _body->ApplyForceToCenter(ToWorldVector(std::exchange(_force, {})), true);
}

void Body::TakeShapes()
{
    for (Shape& shape : _shapes)
    {
        const bool counts = shape.Area && shape.Area->IsEnabled();
        if (counts && !shape.Fixture) shape.Fixture = AddFixture(*_body, *shape.Area, Owner().WorldScale());
        if (!counts && shape.Fixture) _body->DestroyFixture(std::exchange(shape.Fixture, nullptr));
        if (shape.Fixture) shape.Fixture->SetSensor(Trigger);
    }
}

// Axis by axis: the object is shown a little behind its body, and steering it sideways must not slow its fall.
void Body::TakePlace()
{
    const Vector2 place = Owner().Position();
    const Vector2 simulated = FromWorldVector(_body->GetPosition());
    _before = {place.X != _shownAt.X ? place.X : simulated.X, place.Y != _shownAt.Y ? place.Y : simulated.Y};
    _shownAt = place;

    const bool turnsItself = Kind == BodyKind::Dynamic && !FixedRotation;
    const float angle = turnsItself ? _body->GetAngle() : Radians(Owner().Rotation());
    if (_before != simulated || angle != _body->GetAngle()) _body->SetTransform(ToWorldVector(_before), angle);
}

void Body::KeepResults()
{
    if (!_body || Kind != BodyKind::Dynamic) return;
    Velocity = FromWorldVector(_body->GetLinearVelocity());
    if (!FixedRotation) Owner().SetRotation(_body->GetAngle() / Radians(1));
}

void Body::Show(float share)
{
    if (!_body || !Simulated || Kind != BodyKind::Dynamic) return;
    const Vector2 simulated = Lerp(_before, FromWorldVector(_body->GetPosition()), share);
    Vector3 place = Owner().Position();
    const bool ownsX = place.X == _shownAt.X, ownsY = place.Y == _shownAt.Y;  // else code has put it elsewhere
    if (ownsX) place.X = simulated.X;
    if (ownsY) place.Y = simulated.Y;
    Owner().SetPosition(place);
    if (ownsX) _shownAt.X = Owner().Position().X;
    if (ownsY) _shownAt.Y = Owner().Position().Y;
}
