#pragma once
#include <cstddef>
#include <vector>

namespace Core
{
// Picks an index by weight in one step: each place belongs to its own index up to a limit and to another one above it.
class AliasSelector
{
public:
    AliasSelector() = default;
    explicit AliasSelector(const std::vector<float>& weights)
    {
        double sum = 0;
        for (float weight : weights) sum += weight > 0 ? weight : 0;
        if (sum <= 0) return;
        std::vector<size_t> small, large;
        for (size_t i = 0; i < weights.size(); ++i)
        {
            _places.push_back(
                {weights[i] > 0 ? double(weights[i]) * double(weights.size()) / sum : 0, i, weights[i] > 0});
            (_places[i].Own < 1 ? small : large).push_back(i);
        }
        while (!small.empty() && !large.empty())
        {
            size_t less = small.back(), more = large.back();
            small.pop_back();
            _places[less].Other = more;
            _places[more].Own += _places[less].Own - 1;
            if (_places[more].Own >= 1) continue;
            large.pop_back();
            small.push_back(more);
        }
        for (size_t i : large) _places[i].Own = 1;
        for (size_t i : small)  // what rounding left over
            if (weights[i] > 0) _places[i].Own = 1;
    }

    bool IsEmpty() const { return _places.empty(); }
    bool CanAnswer(size_t index) const { return _places[index].HasWeight; }
    size_t At(float unit) const  // from 0 to 1; rounding may give 1 itself
    {
        double at = double(unit) * double(_places.size());
        size_t i = at >= double(_places.size()) ? _places.size() - 1 : size_t(at);
        return at - double(i) < _places[i].Own ? i : _places[i].Other;
    }

private:
    struct Place
    {
        double Own;
        size_t Other;
        bool HasWeight;
    };
    std::vector<Place> _places;
};
}  // namespace Core
