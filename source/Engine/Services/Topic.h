#pragma once
#include "Engine/Services/Scope.h"

template <class T>
class Topic : public Object
{
public:
    // Everyone subscribed now is called before this returns, in order of subscription.
    void Publish(const T& message = {})
    {
        if (!Exists()) return;
        std::exception_ptr first;
        ++_depth;
        for (size_t i = 0, count = _entries.size(); i < count; ++i)
        {
            Entry& entry = *_entries[i];                        // stays where it is when a handler subscribes
            if (entry.Until.IsCancelled()) continue;
            try { entry.Handle(message); }
            catch (const Cancelled&) {}
            catch (...)
            {
                if (first) Log::Exception(std::current_exception(), "in " + TypeName(typeid(T)));
                else first = std::current_exception();
            }
        }
        if (--_depth == 0) Tidy();
        if (first) std::rethrow_exception(first);
    }
    void Subscribe(CancelToken until, std::function<void(const T&)> handler)
    {
        if (!_depth && _entries.size() >= _tidyAt) { Tidy(); _tidyAt = std::max<size_t>(16, 2 * _entries.size()); }
        _entries.push_back(std::make_unique<Entry>(std::move(until), std::move(handler)));
    }
    Task<T> Next(CancelToken until = {})
    {
        CancelSource once(until, Life());                       // nobody waits for a topic that is gone
        Completion<T> next(once.Token());
        Subscribe(once.Token(), [&next](const T& message) { next.Set(message); });
        T message = co_await next.Wait();
        once.Cancel();
        co_return message;
    }
    size_t Count() { Tidy(); return _entries.size(); }

private:
    struct Entry
    {
        Entry(CancelToken until, std::function<void(const T&)> handle) : Until(std::move(until)), Handle(std::move(handle)) {}
        CancelToken Until;
        std::function<void(const T&)> Handle;
    };
    void Tidy() { std::erase_if(_entries, [](auto& entry) { return entry->Until.IsCancelled(); }); }

    std::vector<std::unique_ptr<Entry>> _entries;
    size_t _tidyAt = 16;
    int _depth = 0;
};
