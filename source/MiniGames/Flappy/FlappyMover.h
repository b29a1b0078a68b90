#pragma once
#include "Engine/Data/Names.h"
#include "MiniGames/Arcade/Movers/ObjectMover.h"

class FlappyUI;

enum class FlappyObjectType : uint8_t { Obstacle, Coin, Booster };
const NameTable& NamesOf(FlappyObjectType);

// What comes towards the bird: out of the pool, leftwards with the run, and back into the pool.
class FlappyMover : public ObjectMover
{
public:
    FlappyObjectType Type = FlappyObjectType::Obstacle;
    Ref<SceneObject> CoinPos;  // the lowest row of coins in an obstacle's gap

    void Spawn(Vector3 position, float timeScale, float xOut, const FlappyUI& counters);
    void Collect() override;

    void Fields(FieldList& f) override;

private:
    Ref<const FlappyUI> _counters;
};
