#pragma once
#include <algorithm>
#include <stdexcept>
#include <utility>
#include <vector>

// Picks items by their share of all weights.
template <class T> class Weighted
{
public:
    Weighted() = default;
    explicit Weighted(std::vector<std::pair<T, float>> items)
    {
        for (auto& [item, weight] : items)
            if (weight > 0)
            {
                _sum += weight;
                _items.emplace_back(std::move(item), _sum);
            }
    }
    bool IsEmpty() const { return _items.empty(); }

    // The item at a place from 0 to 1; 1 itself answers the last.
    const T& At(float unit) const
    {
        if (_items.empty()) throw std::logic_error("there is nothing to pick: no item has a weight");
        float place = unit * _sum;
        auto found = std::upper_bound(
            _items.begin(), _items.end(), place, [](float at, const auto& item) { return at < item.second; });
        return found == _items.end() ? _items.back().first : found->first;
    }

private:
    std::vector<std::pair<T, float>> _items;  // with the sum of the weights so far
    float _sum = 0;
};
