#pragma once
#include "Engine/Motion/Motion.h"
#include "Engine/Scene/Scene.h"

// A pooled piece that is thrown in jumps to a place, and returns to its pool where it lands. Places are those inside
// the pool.
class ThrowingPieces : public Component
{
public:
    void Spawn(Vector3 position, Vector3 end, float power, int numJumps, double seconds);  // power: a jump's height
    void BackToPool();  // does nothing when it is there

    void Fields(FieldList& f) override { f("PoolTag", _poolTag); }

private:
    int _poolTag = 0;
    Motion _throw;
};
