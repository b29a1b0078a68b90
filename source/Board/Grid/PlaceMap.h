/*
 * Keeps pairs in one vector and finds them by comparing keys one after another, which suits a
 * handful of entries. Erase only marks a place as unused and links it into a chain of free places;
 * FindOrAdd takes from that chain before it lets the vector grow. Growth may move the entries, so
 * pointers and references from Find, FindOrAdd or a walk do not outlast an addition.
 */
#pragma once
#include <memory_resource>
#include <stdexcept>
#include <utility>
#include <vector>

namespace Core
{
// A small map walked in order of insertion; an entry that goes leaves a place for the next one, the latest freed first.
template <class K, class V> class PlaceMap
{
public:
    PlaceMap() = default;
    explicit PlaceMap(std::pmr::memory_resource* memory) : _places(memory) {}

    // Holds an index and no pointer to the entry, so the entry it stands on may be erased: the
    // next step simply goes on from there.
    template <class Map, class Place> class Walk
    {
    public:
        Walk(Map* map, size_t at) : _map(map), _at(at) { Skip(); }
        // The key can be written through this when the map is not const. It must stay as it is,
        // since nothing here would notice two equal keys.
        Place& operator*() const { return _map->_places[_at].Entry; }
        Place* operator->() const { return &**this; }
        Walk& operator++()
        {
            ++_at;
            Skip();
            return *this;
        }
        bool operator==(const Walk& o) const { return _at == o._at; }

    private:
        void Skip()
        {
            while (_at < _map->_places.size() && !_map->_places[_at].Used) ++_at;
        }
        Map* _map;
        size_t _at;
    };
    using Entry = std::pair<K, V>;

    auto begin() { return Walk<PlaceMap, Entry>(this, 0); }
    auto end() { return Walk<PlaceMap, Entry>(this, _places.size()); }
    auto begin() const { return Walk<const PlaceMap, const Entry>(this, 0); }
    auto end() const { return Walk<const PlaceMap, const Entry>(this, _places.size()); }

    size_t size() const { return _count; }
    bool empty() const { return _count == 0; }

    V* Find(const K& key)
    {
        // An unused place still holds its old key, so Used has to be tested as well.
        for (auto& place : _places)
            if (place.Used && place.Entry.first == key) return &place.Entry.second;
        return nullptr;
    }
    const V* Find(const K& key) const { return const_cast<PlaceMap*>(this)->Find(key); }

    // The further arguments build the value only if the key is new; with none, an int starts at 0.
    template <class... A> V& FindOrAdd(const K& key, A&&... absent)
    {
        if (V* found = Find(key)) return *found;
        ++_count;
        if (_freed < 0) return _places.emplace_back(Place{{key, V(std::forward<A>(absent)...)}}).Entry.second;
        Place& place = _places[size_t(_freed)];
        _freed = place.NextFreed;
        place.Entry = {key, V(std::forward<A>(absent)...)};
        place.Used = true;
        return place.Entry.second;
    }

    bool Erase(const K& key)
    {
        for (size_t i = 0; i < _places.size(); ++i)
        {
            if (!_places[i].Used || _places[i].Entry.first != key) continue;
            _places[i].Used = false;
            // Freeing place 1 and then 3 leaves _freed at 3, with 3 leading to 1 and 1 to -1, the
            // end. The next two keys get 3, then 1.
            _places[i].NextFreed = std::exchange(_freed, int(i));
            --_count;
            return true;
        }
        return false;
    }

private:
    struct Place
    {
        std::pair<K, V> Entry;
        bool Used = true;
        int NextFreed = -1;
    };
    std::pmr::vector<Place> _places;
    int _freed = -1;
    size_t _count = 0;
};
}  // namespace Core
