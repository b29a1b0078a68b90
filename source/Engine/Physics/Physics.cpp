#include "Engine/Physics/Physics.h"
#include "Engine/Physics/Body.h"
#include <box2d/box2d.h>

static Body& BodyOf(b2Fixture* fixture) { return *reinterpret_cast<Body*>(fixture->GetBody()->GetUserData().pointer); }

// Whether the other body of the contact stands or comes down on the platform's top.
static bool Carries(b2Contact& contact, const b2Fixture* platform)
{
    constexpr float Upright = 0.7f, Rising = 0.1f, SunkIn = -0.1f;
    const bool isFirst = platform == contact.GetFixtureA();
    const b2Body& other = *(isFirst ? contact.GetFixtureB() : contact.GetFixtureA())->GetBody();
    b2WorldManifold touch;
    contact.GetWorldManifold(&touch);
    const float up = isFirst ? touch.normal.y : -touch.normal.y;
    return up > Upright && other.GetLinearVelocity().y < Rising && touch.separations[0] > SunkIn;
}

struct Physics::World : b2ContactListener
{
    b2World Simulation{{0, -Gravity}};

    void PreSolve(b2Contact* contact, const b2Manifold*) override
    {
        for (b2Fixture* fixture : {contact->GetFixtureA(), contact->GetFixtureB()})
            if (BodyOf(fixture).OneWay && !Carries(*contact, fixture)) contact->SetEnabled(false);
    }
};

bool Physics::Touch::IsOf(const Touch& other) const
{
    return (A == other.A && B == other.B) || (A == other.B && B == other.A);
}

Physics::Physics(FrameLoop& loop) : _loop(loop), _world(std::make_unique<World>())
{
    _world->Simulation.SetContactListener(_world.get());
    _world->Simulation.SetAllowSleeping(false);  // a sleeping body would miss what a tween carries into it
}

Physics::~Physics() = default;

void Physics::Start()
{
    _loop.Every(FrameLoop::Hook::Physics, Life(), [this] { Advance(); });
}

void Physics::Advance()
{
    constexpr double Rounding = 1e-6;
    _owed += _loop.Delta();
    while (_owed > StepSeconds - Rounding)
    {
        _owed -= StepSeconds;
        Step();
    }
    for (Body* body : _bodies) body->Show(float(_owed / StepSeconds));
}

void Physics::Step()
{
    constexpr int VelocityIterations = 8, PositionIterations = 3;
    for (Body* body : _bodies) body->TakeChanges(_world->Simulation);
    _world->Simulation.Step(float(StepSeconds), VelocityIterations, PositionIterations);
    for (Body* body : _bodies) body->KeepResults();
    FindTouches();
    ReportTouches();
}

// Two bodies touch once, however many of their shapes do.
void Physics::FindTouches()
{
    _touches.swap(_touchesBefore);
    _touches.clear();
    for (b2Contact* contact = _world->Simulation.GetContactList(); contact; contact = contact->GetNext())
    {
        if (!contact->IsTouching()) continue;
        Body &a = BodyOf(contact->GetFixtureA()), &b = BodyOf(contact->GetFixtureB());
        const Touch touch{a, b, contact->IsEnabled() && !a.Trigger && !b.Trigger};
        auto known = std::ranges::find_if(_touches, [&](const Touch& other) { return other.IsOf(touch); });
        if (known == _touches.end()) _touches.push_back(touch);
        else known->Pushes |= touch.Pushes;
    }
}

void Physics::ReportTouches()
{
    // An earlier receiver may have hidden or destroyed either body.
    const auto tell = [](const Touch& touch, Topic<Contact> Body::*topic) {
        for (const auto& [to, other] : {std::pair(touch.A, touch.B), std::pair(touch.B, touch.A)})
            if (to && other && to->IsActive()) ((*to).*topic).Publish({other, touch.Pushes});
    };
    for (const Touch& before : _touchesBefore)
        if (std::ranges::none_of(_touches, [&](const Touch& now) { return now.IsOf(before); }))
            tell(before, &Body::Left);
    for (const Touch& now : _touches)
    {
        const auto isKnown = [&](const Touch& before) { return before.IsOf(now) && (before.Pushes || !now.Pushes); };
        const bool isInPlay = now.A && now.B && now.A->IsActive() && now.B->IsActive();
        if (isInPlay && std::ranges::none_of(_touchesBefore, isKnown)) tell(now, &Body::Entered);
    }
}
