#pragma once
#include <memory>
#include <vector>

namespace Core
{
// Lends short-lived objects and takes them back, cleared, when their handle ends: once its buffers have grown a move
// allocates nothing. T has Clear() or clear(). Outlives its handles.
template <class T> class Recycled
{
    struct Return
    {
        Recycled* Pool = nullptr;
        void operator()(T* item) const
        {
            if constexpr (requires { item->Clear(); }) item->Clear();
            else item->clear();
            Pool->_free.push_back(item);
        }
    };

public:
    using Handle = std::unique_ptr<T, Return>;

    Recycled() = default;
    Recycled(const Recycled&) = delete;

    Handle Take()
    {
        if (_free.empty())
        {
            _free.reserve(_all.size() + 1);
            _free.push_back(_all.emplace_back(std::make_unique<T>()).get());
        }
        T* item = _free.back();
        _free.pop_back();
        return Handle(item, Return{this});
    }

private:
    std::vector<std::unique_ptr<T>> _all;
    std::vector<T*> _free;
};
}  // namespace Core
