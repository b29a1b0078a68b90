#pragma once
#include "Engine/Scene/Scene.h"

// Destroys its object when that has been shown for Delay.
class AutoKill : public Component
{
public:
    float Delay = 2;  // game seconds
    void OnEnabled() override { _accTime = 0; }
    void Update() override;
    void Fields(FieldList& f) override { f.FIELDS(Delay); }

private:
    double _accTime = 0;
};
