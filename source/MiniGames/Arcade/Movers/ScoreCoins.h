#pragma once
#include "Engine/Scene/Scene.h"

class ObjectPooler;

// Lets a coin fly from a figure to the score for each point that it makes.
class ScoreCoins : public Component
{
public:
    void Fly(int count, Vector3 from) const;
    void Fields(FieldList& f) override;

private:
    Ref<ObjectPooler> _pool;  // of ObjectMovers
    Ref<SceneObject> _score;  // on a canvas
};
