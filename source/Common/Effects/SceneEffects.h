#pragma once
#include "Common/ShellMessages.h"
#include "Engine/Draw/Camera.h"
#include "Engine/Draw/Line.h"
#include "Engine/Interface/Image.h"
#include "Engine/Motion/Timeline.h"

class Random;

// Small components that templates and scenes carry for their looks.

class AutoKill : public Component  // its object goes when it has been shown for so long
{
public:
    float Delay = 2;  // game seconds
    void OnEnabled() override { _accTime = 0; }
    void Update() override;
    void Fields(FieldList& f) override { f("Delay", Delay); }

private:
    double _accTime = 0;
};

class LoadAnimOnEnable : public Component  // plays anew whenever its object is shown or the menu opens
{
public:
    void Init(Topic<MenuOpened>* menuOpened) { _menuOpened = menuOpened; }
    void Started() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void Fields(FieldList& f) override { f("_anim", _anim); }

private:
    Ref<Timeline> _anim;
    Topic<MenuOpened>* _menuOpened = nullptr;
};

class RenderParticlesEffect : public Component  // shows what a camera sees in an image of the interface
{
public:
    void Init(Screen& screen) { _screen = &screen; }
    void Created() override;
    void Fields(FieldList& f) override;

private:
    Ref<Camera> _particlesCamera;  // none: that of its own object
    Ref<Image> _targetImage;
    Vector2 _imageResolution{256, 256};
    Screen* _screen = nullptr;
};

class MagicMirror : public Component  // turns the picture of its object left to right
{
public:
    void Created() override { UpdateUV(); }
    void UpdateUV();
};

class ChainLightning : public Component  // a jagged line from a moving object to a place
{
public:
    float MinRand = -0.3f, MaxRand = 0.3f;  // units
    float LightningSpeed = 0.03f;           // seconds

    void Init(Random& random) { _random = &random; }
    Task<> Show(SceneObject& movingObject, Vector3 destination, CancelToken token);
    void AnimateTwoPoints();
    void Fields(FieldList& f) override { f("MinRand", MinRand)("MaxRand", MaxRand)("LightningSpeed", LightningSpeed); }

private:
    Vector3 _pointObjects[2];
    Random* _random = nullptr;
};

void AddEffectComponents(ComponentTypes& types);
