#pragma once
#include "Engine/Motion/Motion.h"
#include "Engine/Scene/Scene.h"

class Random;
class SaveBirdManager;

// A falling chick.
class SaveBirdItem : public Component
{
public:
    void StartFall(Vector3 from);
    void Saved();

    void SetManager(SaveBirdManager& manager);
    void Fields(FieldList& f) override { f.FIELDS(_falling, _dazed); }

private:
    void HitGround();

    Ref<SceneObject> _falling, _dazed;  // its two looks
    Service<Random> _random;
    Ref<SaveBirdManager> _manager;
    Motion _progress;
};
