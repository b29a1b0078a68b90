#pragma once

#include "Engine/Interface/Button.h"

class SceneLoader;

// For developers: opens any scene in place of all others. ./play --show boot/benchmark
class BenchmarkPage : public Component
{
public:
    void Init(SceneLoader& loader) { _loader = &loader; }
    void Started() override;
    void Fields(FieldList& f) override;

private:
    void Opens(Button& button, const char* scene);

    SceneLoader* _loader = nullptr;
    Ref<Button> _btnLoad, _btnMainMenu, _btnGame;
};
