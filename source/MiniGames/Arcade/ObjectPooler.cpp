#include "MiniGames/Arcade/ObjectPooler.h"
#include "Engine/Data/Assets.h"
#include "Engine/Scene/Template.h"

void ObjectPooler::TaggedPool::Fields(FieldList& f) { f("poolTag", Tag)("poolSize", Size)("template", From); }
void ObjectPooler::Fields(FieldList& f) { f("pools", _pools); }

void ObjectPooler::Created()
{
    for (TaggedPool& pool : _pools)
        for (int i = 0; i < pool.Size; ++i) Grow(pool);
}

SceneObject& ObjectPooler::GetObject(int poolTag)
{
    TaggedPool& pool = PoolOf(poolTag);
    while (pool.Waiting.size() < 2) Grow(pool);  // one stays as a spare
    SceneObject& object = *pool.Waiting.front();
    pool.Waiting.pop_front();
    return object;
}

void ObjectPooler::BackToPool(SceneObject& object, int poolTag) { PoolOf(poolTag).Waiting.emplace_back(object); }

ObjectPooler::TaggedPool& ObjectPooler::PoolOf(int tag)
{
    auto pool = std::ranges::find(_pools, tag, &TaggedPool::Tag);
    if (pool == _pools.end()) throw std::logic_error(Format("There is no pool with the tag {0}", tag));
    return *pool;
}

void ObjectPooler::Grow(TaggedPool& pool)
{
    SceneObject& object = pool.From->Copy(Owner().In(), Owner());
    object.SetActive(false);
    pool.Waiting.emplace_back(object);
}
