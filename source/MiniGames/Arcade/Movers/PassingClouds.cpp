#include "MiniGames/Arcade/Movers/PassingClouds.h"
#include "Engine/Data/Random.h"
#include "MiniGames/Arcade/Movers/ObjectMover.h"
#include "MiniGames/Arcade/ObjectPooler.h"

void PassingClouds::Fields(FieldList& f) { f.FIELDS(_pool, _flows, _heightRange); }

void PassingClouds::Started()
{
    for (const FlowData& flow : _flows) Send(flow).Forget();
}

Task<> PassingClouds::Send(FlowData flow)
{
    constexpr int PoolTag = 0;
    while (true)
    {
        auto& cloud = _pool->GetObject(PoolTag).Get<ObjectMover>();
        cloud.Spawn(Owner().Position() + Vector3{0, _random->Next(-_heightRange, _heightRange)});
        cloud.Move(flow.Speed);
        co_await Delay(flow.Delay, Life());
    }
}
