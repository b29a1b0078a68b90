#pragma once
#include "Engine/Base/Log.h"
#include "Engine/Tasks/Task.h"
#include <algorithm>

// Messages of one type: a service of the scope that adds it, or a plain member for a component's own events.
template <class T> class Topic : public Object
{
public:
    ~Topic() override
    {
        ++_depth;  // while its subscriptions go, none is removed
        const Subscriptions last = std::move(_subscriptions);
    }

    // Everyone subscribed now has run when this returns, in order of subscription. A failing receiver does not stop the
    // others; the first failure goes to the publisher.
    void Publish(const T& message = {});
    void Subscribe(CancelToken until, std::function<void(const T&)> handler);
    Task<T> Next(CancelToken until = {});  // cancelled with the topic

    size_t Count();  // of living subscriptions

private:
    struct Subscription
    {
        CancelToken Until;
        std::function<void(const T&)> Handle;
        CancelLink End;
    };
    using Subscriptions = std::vector<std::unique_ptr<Subscription>>;  // so that each stays where it is
    void RemoveEnded();
    void Remove(const Subscription& ended);

    // Each is taken out before it is destroyed: what its handler holds may then subscribe, publish or end others.
    Subscriptions _subscriptions;
    int _depth = 0;  // of deliveries within deliveries
};

template <class T> void Topic<T>::Publish(const T& message)
{
    if (!Exists()) return;
    std::exception_ptr first;
    ++_depth;
    for (size_t i = 0, count = _subscriptions.size(); i < count; ++i)
    {
        Subscription& receiver = *_subscriptions[i];
        if (receiver.Until.IsCancelled()) continue;
        try
        {
            receiver.Handle(message);
        }
        catch (const Cancelled&)
        {}
        catch (...)
        {
            if (first) Log::Exception(std::current_exception(), "receiving " + TypeName(typeid(T)));
            else first = std::current_exception();
        }
    }
    if (--_depth == 0) RemoveEnded();
    if (first) std::rethrow_exception(first);
}

template <class T> void Topic<T>::RemoveEnded()
{
    Subscriptions ended;
    for (auto& one : _subscriptions)
        if (one->Until.IsCancelled()) ended.push_back(std::move(one));
    if (!ended.empty()) std::erase(_subscriptions, nullptr);
}

template <class T> void Topic<T>::Subscribe(CancelToken until, std::function<void(const T&)> handler)
{
    if (until.IsCancelled()) return;
    Subscription& one = *_subscriptions.emplace_back(std::make_unique<Subscription>(until, std::move(handler)));
    one.End.Start(until, [this, &one] { Remove(one); });
}

// At once, since the next message may be far away. A delivery removes them at its end.
template <class T> void Topic<T>::Remove(const Subscription& ended)
{
    if (_depth > 0) return;
    const auto isEnded = [&](auto& one) { return one.get() == &ended; };
    const auto found = std::find_if(_subscriptions.rbegin(), _subscriptions.rend(), isEnded);
    const auto last = std::move(*found);
    _subscriptions.erase(std::prev(found.base()));
}

template <class T> Task<T> Topic<T>::Next(CancelToken until)
{
    CancelSource once(until, Life());
    Completion<T> next(once.Token());
    Subscribe(once.Token(), [&next](const T& message) { next.Set(message); });
    T message = co_await next.Wait();
    once.Cancel();
    co_return message;
}

template <class T> size_t Topic<T>::Count()
{
    return size_t(std::count_if(
        _subscriptions.begin(), _subscriptions.end(), [](auto& one) { return !one->Until.IsCancelled(); }));
}
