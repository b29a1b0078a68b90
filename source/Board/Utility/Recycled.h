#pragma once
#include <memory>
#include <vector>

namespace Core
{
// Lends short-lived objects and takes them back, cleared, when their handle ends. Outlives its handles.
template <class T> class Recycled
{
    struct Return
    {
        Recycled* Pool = nullptr;
        void operator()(T* item) const
        {
            item->Clear();
            Pool->_free.push_back(item);
        }
    };

public:
    using Handle = std::unique_ptr<T, Return>;

    Recycled() = default;
    Recycled(const Recycled&) = delete;

    Handle Take()
    {
        if (_free.empty()) MakeMore();
        T* item = _free.back();
        _free.pop_back();
        return Handle(item, Return{this});
    }

private:
    // Many at once: a move that needs more of them than any before is rare, and shall allocate nothing either.
    void MakeMore()
    {
        constexpr size_t batch = 32;
        _free.reserve(_all.size() + batch);
        for (size_t i = 0; i < batch; ++i) _free.push_back(_all.emplace_back(std::make_unique<T>()).get());
    }

    std::vector<std::unique_ptr<T>> _all;
    std::vector<T*> _free;
};
}  // namespace Core
