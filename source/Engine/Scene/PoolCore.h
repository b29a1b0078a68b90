#pragma once
#include "Engine/Scene/Template.h"
#include <deque>

enum class PoolOrder {
    NewestFirst,  // OnPoolSpawned, then shown: a view sets itself up unseen
    OldestFirst   // shown, then OnPoolSpawned: an effect starts playing at once
};

// The part of every pool that does not depend on its type.
class PoolCore : public Object
{
public:
    void Fill(size_t idle);  // makes as many as are missing
    void Trim(size_t idle);  // lets those go that are too many: a busy moment needs more than the game does later
    size_t Idle() const { return _idle.size(); }

protected:
    PoolCore(std::shared_ptr<const Template> from, Scope& scope, SceneObject& container, PoolOrder order);

    SceneObject& TakeIdle();
    void Show(SceneObject& item) const { item.SetActive(true); }
    bool ShowsFirst() const { return _order == PoolOrder::OldestFirst; }
    virtual void TellReturned(SceneObject& item) = 0;

private:
    void Grow();
    void Return(SceneObject& item);

    AssetRef<Template> _from;
    Scope& _scope;
    Ref<SceneObject> _container;
    PoolOrder _order;
    std::deque<Ref<SceneObject>> _idle;
};
