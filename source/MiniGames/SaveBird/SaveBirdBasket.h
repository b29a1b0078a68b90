#pragma once
#include "Engine/Motion/Motion.h"
#include "Engine/Scene/Scene.h"

class AudioPlayer;
class Particles;
class Pointer;
class SaveBirdManager;
class Screen;
struct Contact;

// Follows the pressed pointer from side to side, and saves the chicks that it touches.
class SaveBirdBasket : public Component
{
public:
    void Created() override;
    void Update() override;
    void Fields(FieldList& f) override;

private:
    void OnEntered(const Contact& contact);
    void ShowCatch();

    int _speed = 10;  // units a second
    Ref<SaveBirdManager> _manager;
    Ref<SceneObject> _look;
    std::vector<Ref<SceneObject>> _passengers;  // the first chicks that were caught look over its rim
    Ref<Particles> _feathers;
    AssetRef<AudioPlayer> _catchSound;

    Service<FrameLoop> _loop;
    Service<Pointer> _pointer;
    Service<Screen> _screen;
    Motion _bounce;
};
