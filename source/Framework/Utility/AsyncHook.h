#pragma once
#include "Engine/Tasks/Task.h"
#include <functional>
#include <vector>

// Work that one class asks for and others register to do.
template <class... Args> class AsyncHook
{
public:
    void Register(CancelToken until, std::function<Task<>(Args...)> handler)
    {
        std::erase_if(_handlers, [](const Handler& one) { return one.Until.IsCancelled(); });
        _handlers.push_back({std::move(until), std::move(handler)});
    }

    // Starts every handler in order and answers the task of the last; without a handler it is done at once.
    Task<> operator()(const Args&... args) const
    {
        Task<> last;
        for (const Handler& handler : std::vector(_handlers))  // a handler may register another
            if (!handler.Until.IsCancelled()) last = handler.Run(args...);
        return last;
    }

private:
    struct Handler
    {
        CancelToken Until;
        std::function<Task<>(Args...)> Run;
    };
    std::vector<Handler> _handlers;
};
