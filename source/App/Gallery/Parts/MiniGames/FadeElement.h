#pragma once
#include "Engine/Scene/Scene.h"
#include "Engine/Tasks/Task.h"

class Scrivo;
class Slider;

// A loading bar that runs by the clock alone: after a pause it fills, and its label counts up to a hundred percent.
class FadeElement : public Component
{
public:
    void Started() override { AnimateLoadingBar().Forget(); }
    void Fields(FieldList& f) override;

private:
    Task<> AnimateLoadingBar();

    Ref<Slider> _bar;
    Ref<Scrivo> _txtPercentage;
};
