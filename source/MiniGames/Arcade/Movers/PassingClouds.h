#pragma once
#include "Engine/Scene/Scene.h"
#include "Engine/Tasks/Loop.h"

class ObjectPooler;
class Random;

// A row of things that come one after another.
struct FlowData
{
    int Delay = 0;    // seconds from one to the next
    float Speed = 0;  // units a second
    void Fields(FieldList& f) { f.FIELDS(Delay, Speed); }
};

// Lets the clouds of a pool pass by, in flows of different speeds. They set out from its place, or a little above or
// below; it may move with a camera.
class PassingClouds : public Component
{
public:
    void Started() override;
    void Fields(FieldList& f) override;

private:
    Task<> Send(FlowData flow);

    Ref<ObjectPooler> _pool;  // of ObjectMovers
    std::vector<FlowData> _flows;
    float _heightRange = 3;
    Service<Random> _random;
};
