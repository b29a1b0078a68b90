#pragma once
#include "Engine/Data/Names.h"
#include "Engine/Physics/Physics.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Services/Topic.h"

class Body;
class HitArea;
class b2Body;
class b2Fixture;
class b2World;

// Static bodies are moved by code and tweens alone. Two of them never notice each other: what is carried about and has
// to notice is dynamic, with a GravityScale of 0.
enum class BodyKind : uint8_t { Static, Dynamic };
const NameTable& NamesOf(BodyKind);

struct Contact
{
    Ref<Body> Other;
    bool Pushes = false;  // not for triggers, nor while a one-way platform is being passed
};

// Gives its object weight or makes it an obstacle. Its shape is that of the object's enabled HitAreas, in the size that
// they have when it comes into play. Code may put the object elsewhere at any time.
class Body : public Component
{
public:
    BodyKind Kind = BodyKind::Static;
    bool Simulated = true;      // false: it neither falls nor touches anything
    bool FixedRotation = true;  // its rotation is left to code
    bool Trigger = false;       // reports contacts and stops nothing
    bool OneWay = false;        // a platform: solid only for bodies that come from above
    float Mass = 1, GravityScale = 1;
    Vector2 Velocity;  // units a second

    // Acts for the next step, whatever becomes of Velocity: adds force / Mass * Physics::StepSeconds to it.
    void Push(Vector2 force) { _force += force; }
    void Halt() { Velocity = _force = {}; }  // also forgets pushes that have not acted yet

    // Published after a step, so receivers may hide, move and destroy. A contact that begins to push later enters
    // again.
    Topic<Contact> Entered, Left;

    void Created() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void Fields(FieldList& f) override;

private:
    friend class Physics;
    struct Shape
    {
        Ref<HitArea> Area;
        b2Fixture* Fixture = nullptr;
    };

    void TakeChanges(b2World& world);  // what code has done since the last step
    void TakeShapes();
    void TakePlace();
    void KeepResults();
    void Show(float share);  // of the way from the step before the last to the last
    void Withdraw();

    Ref<Physics> _physics{Service<Physics>()};
    b2Body* _body = nullptr;  // while it is in play
    std::vector<Shape> _shapes;
    Vector2 _force, _before, _shownAt;
};
