#pragma once
#include "Engine/Scene/Scene.h"

class FlappyManager;
class FlappyMover;
class FlappyUI;
class ObjectPooler;
class Random;
class Screen;

// Lays out what lies ahead of the bird: a chain of obstacles, each calling the next, coins in their gaps, and one
// booster a run. All of it appears at x = 0, right of what the camera sees.
class FlappyCourse : public Component
{
public:
    static constexpr int HighestGap = 9;  // the pool tags from 0 to this are the heights of the gap
    static int NextGap(int lastGap, Random& random);

    void Begin(int boosterTag);

    void Started() override;
    void Fields(FieldList& f) override;

private:
    void SpawnObstacle(float x);
    void SpawnCoin(Vector3 lowestRow);
    void SpawnBooster(Vector3 gap);
    FlappyMover& SpawnObject(int poolTag, Vector3 position);

    Ref<FlappyManager> _game;
    Ref<FlappyUI> _counters;
    Ref<ObjectPooler> _pool;
    float _xPlayer = -8, _xOut = -12;  // the bird's column; where things have left the screen

    Service<Random> _random;
    Service<Screen> _screen;
    int _boosterTag = 0, _lastObstacle = 0, _obstacleCount = 0;
};
