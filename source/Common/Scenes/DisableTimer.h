#pragma once
#include "Engine/Scene/Scene.h"
#include "Engine/Tasks/Task.h"

// Hides its object some time after it was shown.
class DisableTimer : public Component
{
public:
    void OnEnabled() override { Run(_shown.Token()).Forget(); }
    void OnDisabled() override;
    void Fields(FieldList& f) override { f.FIELDS(_time); }

private:
    Task<> Run(CancelToken until);

    float _time = 1;  // game seconds
    CancelSource _shown;
};
