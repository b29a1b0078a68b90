#include "Engine/Scene/PoolCore.h"
#include "Engine/Base/Log.h"

PoolCore::PoolCore(std::shared_ptr<const Template> from, Scope& scope, SceneObject& container, PoolOrder order)
    : _from(std::move(from)), _scope(scope), _container(container), _order(order)
{}

void PoolCore::Fill(size_t idle)
{
    while (_idle.size() < idle) Grow();
}

void PoolCore::Trim(size_t idle)
{
    for (; _idle.size() > idle; _idle.pop_back())
        if (_idle.back()) _idle.back()->Destroy();
}

// Shown once and hidden again, so that its hooks have run before its first use.
void PoolCore::Grow()
{
    SceneObject& item = _from->Copy(_scope, *_container);
    item.SetActive(false);
    _idle.push_back(item);
}

SceneObject& PoolCore::TakeIdle()
{
    while (!_idle.empty() && !_idle.front()) _idle.pop_front();
    while (!_idle.empty() && !_idle.back()) _idle.pop_back();
    if (_idle.empty()) Grow();
    bool newest = _order == PoolOrder::NewestFirst;
    SceneObject& item = newest ? *_idle.back() : *_idle.front();
    newest ? _idle.pop_back() : _idle.pop_front();

    item._use.Renew();
    item._giveBack = [pool = Ref<PoolCore>(*this)](SceneObject& item) {
        if (pool && pool->_container && !pool->_container->_isEnding) pool->Return(item);
        else item.Destroy();
    };
    return item;
}

void PoolCore::Return(SceneObject& item)
{
    item._use.Cancel();
    try
    {
        TellReturned(item);
    }
    catch (...)
    {
        Log::Exception(std::current_exception(), "returning " + item.Name);
    }
    item.SetActive(false);
    if (item._isEnding) return;  // a hook ended it
    if (!_container || _container->_isEnding) return item.Destroy();
    item.SetParent(*_container);
    _idle.push_back(item);
}
