#pragma once
#include "Engine/Scene/Scene.h"
#include "Engine/Tasks/Loop.h"

class Random;

// Makes the Line of its object a trembling bolt from a moving object to a place.
class ChainLightning : public Component
{
public:
    float MinRand = -0.3f, MaxRand = 0.3f;  // units
    float LightningSpeed = 0.03f;           // seconds

    Task<> Show(SceneObject& movingObject, Vector3 destination, CancelToken token);
    void AnimateTwoPoints();
    void Fields(FieldList& f) override { f.FIELDS(MinRand, MaxRand, LightningSpeed); }

private:
    Service<Random> _random;
    Vector3 _pointObjects[2];
};
