#pragma once
#include "Engine/Scene/PoolCore.h"

// Copies of one template, handed out again and again. T has OnPoolSpawned(args...) and OnPoolDespawned().
// Whoever took one calls its Dispose(), pool or not.
template <class T> class Pool : public PoolCore
{
public:
    Pool(std::shared_ptr<const Template> from, Scope& scope, SceneObject& container, PoolOrder order)
        : PoolCore(std::move(from), scope, container, order)
    {}

    template <class... Args> T& Take(Args&&... args)  // an empty pool makes one more
    {
        SceneObject& object = TakeIdle();
        T& item = object.Get<T>();
        if (ShowsFirst()) Show(object);
        try
        {
            item.OnPoolSpawned(std::forward<Args>(args)...);
        }
        catch (...)
        {
            object.Dispose();  // back at once: no item is lost
            throw;
        }
        if (!ShowsFirst()) Show(object);
        return item;
    }

private:
    void TellReturned(SceneObject& item) override { item.Get<T>().OnPoolDespawned(); }
};
