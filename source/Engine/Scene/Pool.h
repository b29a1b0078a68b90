#pragma once
#include "Engine/Scene/Template.h"

enum class PoolOrder
{
    NewestFirst,                                                // Spawned, then activated: a view sets itself up unseen
    OldestFirst                                                 // activated, then Spawned: an effect starts playing at once
};

// Copies of one template, handed out again and again. T has Spawned(args...) and Returned().
template <class T>
class Pool : public Object
{
public:
    Pool(const Template& from, Scope& scope, SceneObject& home, PoolOrder order) : _from(from), _scope(scope), _home(home), _order(order) {}

    template <class... Args>
    T& Take(Args&&... args)
    {
        while (!_idle.empty() && !_idle.front()) _idle.pop_front();
        while (!_idle.empty() && !_idle.back()) _idle.pop_back();
        if (_idle.empty()) Grow();
        bool newest = _order == PoolOrder::NewestFirst;
        SceneObject& object = newest ? *_idle.back() : *_idle.front();
        newest ? _idle.pop_back() : _idle.pop_front();
        object._use.Renew();
        object._giveBack = [pool = Ref<Pool>(*this)](SceneObject& item) { pool && pool->_home && !pool->_home->_ending ? pool->Return(item) : item.Destroy(); };
        T& item = object.template Get<T>();
        if (!newest) object.SetActive(true);
        try { item.Spawned(std::forward<Args>(args)...); }
        catch (...) { object.Dispose(); throw; }                // back at once: no item is lost
        if (newest) object.SetActive(true);
        return item;
    }
    void Fill(size_t count) { while (_idle.size() < count) Grow(); }
    size_t Idle() const { return _idle.size(); }

private:
    void Grow()
    {
        SceneObject& object = _from.Copy(_scope, *_home);
        object.SetActive(false);
        _idle.push_back(object);
    }
    void Return(SceneObject& object)
    {
        object._use.Cancel();
        object.Guard([&] { object.template Get<T>().Returned(); });
        object.SetActive(false);
        if (object.Parent() != &*_home) object.SetParent(*_home);
        _idle.push_back(object);
    }

    const Template& _from;
    Scope& _scope;
    Ref<SceneObject> _home;
    PoolOrder _order;
    std::deque<Ref<SceneObject>> _idle;
};
