#pragma once
#include "Engine/Scene/Scene.h"
#include <deque>

class Template;

// Hidden copies of what a game needs again and again, by tag, handed out in the order in which they came back.
class ObjectPooler : public Component
{
public:
    SceneObject& GetObject(int poolTag);                // still hidden; the pool grows when it runs short
    void BackToPool(SceneObject& object, int poolTag);  // hide it first

    void Created() override;
    void Fields(FieldList& f) override;

private:
    struct TaggedPool
    {
        int Tag = 0, Size = 0;
        AssetRef<Template> From;
        std::deque<Ref<SceneObject>> Waiting;
        void Fields(FieldList& f);
    };
    TaggedPool& PoolOf(int tag);
    void Grow(TaggedPool& pool);

    std::vector<TaggedPool> _pools;
};
