#include "MiniGames/Arcade/Movers/ScoreCoins.h"
#include "MiniGames/Arcade/Movers/ObjectMover.h"
#include "MiniGames/Arcade/ObjectPooler.h"

void ScoreCoins::Fields(FieldList& f) { f.FIELDS(_pool, _score); }

void ScoreCoins::Fly(int count, Vector3 from) const
{
    constexpr int PoolTag = 0;
    constexpr float Apart = 0.5f;
    for (int i = 0; i < count; ++i)
    {
        auto& coin = _pool->GetObject(PoolTag).Get<ObjectMover>();
        coin.Counter = _score;
        coin.Spawn(from + Vector3{Apart * (float(i) - float(count - 1) / 2), 0});
        coin.Collect();
    }
}
