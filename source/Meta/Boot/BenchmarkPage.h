#pragma once

#include "Engine/Interface/Button.h"

class SceneLoader;
class VelmoraScenes;

// For developers: goes straight to any scene. ./play --show boot/benchmark
class BenchmarkPage : public Component
{
public:
    void Init(SceneLoader& loader, VelmoraScenes& scenes);
    void Started() override;
    void Fields(FieldList& f) override;

private:
    void LeavesBy(Button& button, std::function<void()> openScene);

    SceneLoader* _loader = nullptr;
    VelmoraScenes* _scenes = nullptr;
    Ref<Button> _btnLoad, _btnMainMenu, _btnGame;
};
