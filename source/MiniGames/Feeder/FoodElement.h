#pragma once
#include "Engine/Draw/Pictures/Picture.h"
#include "Engine/Motion/Motion.h"
#include "Engine/Scene/Scene.h"

class FeederManager;

// A food on its way down the belt: above the swipe zone, in it, and below it.
class FoodElement : public Component
{
public:
    int Index = 0;  // of its picture among the foods

    void Set(FeederManager& manager, int index, PictureRef picture, float speed);
    void StartMoving();
    Task<> SwipeToCharacter(SceneObject& target);  // ends when it has arrived
    void Vanish();                                 // eaten or refused

    void Fields(FieldList& f) override { f("swipeSpeed", _swipeSpeed); }

private:
    enum class State : uint8_t { Above, InZone, Below };
    void CheckZone();

    double _swipeSpeed = 0.3;  // seconds of the flight

    Ref<FeederManager> _feederManager;
    float _speed = 0;  // canvas units a second
    State _state = State::Above;
    Motion _fall;
};
