#include "MiniGames/Flappy/FlappyCourse.h"
#include "Engine/Data/Random.h"
#include "Engine/Draw/Screen.h"
#include "MiniGames/Arcade/ObjectPooler.h"
#include "MiniGames/Flappy/FlappyManager.h"
#include "MiniGames/Flappy/FlappyMover.h"
#include "MiniGames/Flappy/FlappyUI.h"

// Coins share the tag of the highest gap: there the bird meets a coin in place of columns, and can draw breath.
constexpr int CoinPoolTag = FlappyCourse::HighestGap;

// The pictures of the world are made now, also those still hidden, so that none holds up a frame of the flight.
void FlappyCourse::Started()
{
    for (const SceneObject* part : _game->Owner().Children())
        if (part != &_counters->Owner()) _screen->Expect(*part, _screen->Main()->View());
}

void FlappyCourse::Fields(FieldList& f) { f.FIELDS(_game, _counters, _pool, _xPlayer, _xOut); }

int FlappyCourse::NextGap(int lastGap, Random& random)
{
    constexpr int Reach = 4;  // down by at most so many, up by one fewer
    const int step = random.Next(lastGap == 0 ? 0 : -Reach, lastGap == HighestGap ? 0 : Reach);
    return std::clamp(lastGap + step, 0, HighestGap);
}

void FlappyCourse::Begin(int boosterTag)
{
    constexpr int MiddleGap = 4;
    _boosterTag = boosterTag;
    _obstacleCount = 0;
    _lastObstacle = MiddleGap;
    SpawnObstacle(0);
}

void FlappyCourse::SpawnObstacle(float x)
{
    if (!_game->IsAlive()) return;
    _lastObstacle = NextGap(_lastObstacle, *_random);
    FlappyMover& obstacle = SpawnObject(_lastObstacle, {x, 0});
    SpawnCoin(obstacle.CoinPos->Position());
    if (++_obstacleCount == _game->Config().BoosterRarity) SpawnBooster(obstacle.CoinPos->Position());

    // The next one is as far past its start as this one is past the mark: the spacing is the same at any frame rate.
    const float mark = _xPlayer + 2;
    obstacle.AddActionOnPosition({_xPlayer, 0}, [this] { _game->OnPoint(); });
    obstacle.AddActionOnPosition(
        {mark, 0}, [this, &obstacle, mark] { SpawnObstacle(obstacle.Owner().Position().X - mark); });
}

void FlappyCourse::SpawnCoin(Vector3 lowestRow)
{
    constexpr int Rows = 3;
    constexpr float RowHeight = 0.88f;
    const int count = _random->Next(_game->Config().CoinRarity, FlappyConfig::MostCoins + 1);
    const int firstRow = _random->Next(0, Rows + 1);  // the lowest row is twice as likely
    for (int i = 0; i < count; ++i)
        SpawnObject(CoinPoolTag, lowestRow + Vector3(0, RowHeight * float((firstRow + i) % Rows)));
}

void FlappyCourse::SpawnBooster(Vector3 gap)
{
    const float height = _random->Next(-4.4f, 1.8f), behind = _random->Next(2.f, 5.f);
    SpawnObject(_boosterTag, {gap.X + behind, height, gap.Z});
}

FlappyMover& FlappyCourse::SpawnObject(int poolTag, Vector3 position)
{
    auto& mover = _pool->GetObject(poolTag).Get<FlappyMover>();
    mover.Spawn(position, _game->TimeScale(), _xOut, *_counters);
    return mover;
}
