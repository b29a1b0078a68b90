#pragma once
#include "MiniGames/Arcade/Movers/ICollectable.h"
#include "MiniGames/Arcade/Movers/TweenHandler.h"

class Screen;

// A pooled object that carries itself: in a direction, from place to place, or with the course of a flight. However its
// way ends, it returns to its pool once.
class ObjectMover : public Component, public ICollectable
{
public:
    Ref<SceneObject> Counter;  // on a canvas: where it flies when it is collected

    void Spawn(Vector3 position);
    void Move(float speed);  // on and on, until its Delay is over
    void Move(float firstDestination, float finalDestination, float speed, float timeScale,
        std::function<void()> callback = {});  // sideways; called back at the first
    void MoveSpeedBase(
        float end, float direction, float speed, float timeScale);  // with FlappyEvents, until it passes end
    void AddActionOnPosition(Vector3 position, std::function<void()> callback);
    void Collect() override;
    void BackToPool();  // does nothing when it is there

    void Destroyed() override { _inPlay.Cancel(); }
    void Fields(FieldList& f) override;

protected:
    void FlyAway(Vector3 counter, double seconds);

private:
    Task<> ReturnAfterDelay();

    int _poolTag = 0;
    int _delay = 10;  // seconds
    Vector3 _direction{-1, 0, 0};
    Ease _ease = Linear;

    Service<Screen> _screen;
    TweenHandler _tweenHandler;
    Motion _motion;
    CancelSource _inPlay;
};
