/*
 * Joins a map from number to place with a list of places, so that membership is a lookup while the
 * walk keeps its order. Remove leaves a gap that ForEach passes over and a later Add fills.
 */
#pragma once
#include "Board/Utility/NumberMap.h"
#include <vector>

namespace Core
{
// Instance numbers, walked in order of insertion; one that goes leaves its place to the next, the latest freed first.
class PlaceSet
{
public:
    explicit PlaceSet(size_t room) : _numbers(room)
    {
        _places.reserve(room);
        _freed.reserve(room);
    }
    void Clear()
    {
        _numbers.Clear();
        _places.clear();
        _freed.clear();
    }
    bool Contains(int number) const { return _numbers.Contains(number); }
    void Add(int number)
    {
        // A number that is already in keeps its place in the walk.
        if (Contains(number)) return;
        if (_freed.empty())
        {
            _numbers.Add(number, int(_places.size()));
            _places.push_back({number, true});
            return;
        }
        // After adding 5, 6, 7 and removing 6, the number 8 gets place 1 and the walk gives 5, 8,
        // 7.
        int place = _freed.back();
        _freed.pop_back();
        _numbers.Add(number, place);
        _places[size_t(place)] = {number, true};
    }
    void Remove(int number)
    {
        const int* place = _numbers.Find(number);
        if (!place) return;
        _places[size_t(*place)].IsUsed = false;
        _freed.push_back(*place);
        // Has to be last, because place points into this map.
        _numbers.Erase(number);
    }
    template <class Visit> void ForEach(Visit&& visit) const
    {
        for (size_t i = 0; i < _places.size(); ++i)
            if (_places[i].IsUsed) visit(_places[i].Number);
    }

private:
    struct Place
    {
        int Number;
        bool IsUsed;
    };
    NumberMap _numbers;  // to places
    std::vector<Place> _places;
    std::vector<int> _freed;
};
}  // namespace Core
