#pragma once
#include "Engine/Base/Vector.h"
#include "Engine/Services/Scope.h"

class Body;

// The world of a scene's bodies. It moves in equal steps of game time, so that it does the same at any frame rate; the
// objects are shown between the last two steps.
class Physics : public Object, public IStart
{
public:
    static constexpr double StepSeconds = 0.02;
    static constexpr float Gravity = 9.81f;  // downwards, in units a second squared

    explicit Physics(FrameLoop& loop);
    ~Physics() override;
    void Start() override;

private:
    friend class Body;
    struct World;
    struct Touch
    {
        Ref<Body> A, B;
        bool Pushes = false;
        bool IsOf(const Touch& other) const;  // the same two bodies
    };

    void Add(Body& body) { _bodies.push_back(&body); }
    void Remove(Body& body) { std::erase(_bodies, &body); }

    void Advance();
    void Step();
    void FindTouches();
    void ReportTouches();

    FrameLoop& _loop;
    std::unique_ptr<World> _world;
    std::vector<Body*> _bodies;
    std::vector<Touch> _touches, _touchesBefore;
    double _owed = 0;  // game seconds that no step has covered yet
};
