#pragma once
#include "Engine/Data/Names.h"
#include "MiniGames/Arcade/Movers/ICollectable.h"
#include "MiniGames/Arcade/Movers/TweenHandler.h"

class FlappyUI;

enum class FlappyObjectType : uint8_t { Obstacle, Coin, Booster };
const NameTable& NamesOf(FlappyObjectType);

// What comes towards the bird: out of the pool, leftwards with the run, and back into the pool.
class FlappyMover : public Component, public ICollectable
{
public:
    FlappyObjectType Type = FlappyObjectType::Obstacle;
    Ref<SceneObject> CoinPos;  // the lowest row of coins in an obstacle's gap

    void Spawn(Vector3 position, float timeScale, float xOut, const FlappyUI& counters);
    void AddActionOnPosition(Vector3 position, std::function<void()> callback);
    void Collect() override;
    void BackToPool();  // does nothing when it is there

    void Destroyed() override { _inPlay.Cancel(); }
    void Fields(FieldList& f) override;

private:
    int _poolTag = 0;
    Ease _ease = Linear;

    Ref<const FlappyUI> _counters;
    TweenHandler _tweenHandler;
    CancelSource _inPlay;
};
