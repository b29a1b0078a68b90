#pragma once
#include "Engine/Interface/Button.h"

class SceneLoader;
class VelmoraScenes;

// For developers: goes straight to any scene. ./play --show boot/benchmark
class BenchmarkPage : public Component
{
public:
    void Started() override;
    void Fields(FieldList& f) override;

private:
    void LeavesBy(Button& button, std::function<void()> openScene);

    Ref<Button> _btnPreLoad, _btnLoad, _btnMainMenu, _btnGame;
    Service<SceneLoader> _loader;
    Service<VelmoraScenes> _scenes;
};
