#pragma once
#include <bit>
#include <concepts>
#include <cstdint>
#include <functional>
#include <initializer_list>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// The common working of OrderedMap and OrderedSet. Entries are walked in the order they were added; a removal frees a
// place, and the next entry added takes the place freed last. Boards and rewards depend on this order.
template <class Entry, class Key> class OrderedPlaces
{
    static constexpr uint32_t None = ~0u;
    struct Place
    {
        std::optional<Entry> Held;
        uint32_t Next = None;  // in its chain of equal heads; of a free place the one freed before
        uint32_t Hash = 0;

        Place() = default;
        Place(const Place&) = default;
        Place(Place&& o) noexcept : Next(o.Next), Hash(o.Hash)
        {
            if (!o.Held) return;
            if constexpr (std::same_as<Entry, Key>) Held.emplace(std::move(*o.Held));
            else
                Held.emplace(
                    std::move(const_cast<Key&>(o.Held->first)), std::move(o.Held->second));  // it goes right after
        }
    };

public:
    using key_type = Key;
    using value_type = Entry;
    using size_type = size_t;

    template <class Places, class Item> class Walk
    {
    public:
        using iterator_category = std::forward_iterator_tag;
        using difference_type = std::ptrdiff_t;
        using value_type = Entry;
        using reference = Item&;
        using pointer = Item*;

        Walk() = default;
        Walk(Places* places, size_t at) : _places(places), _at(at) { Skip(); }
        operator Walk<const Places, const Item>() const { return {_places, _at}; }
        Item& operator*() const { return *(*_places)[_at].Held; }
        Item* operator->() const { return &**this; }
        Walk& operator++()
        {
            ++_at;
            Skip();
            return *this;
        }
        Walk operator++(int)
        {
            Walk before = *this;
            ++*this;
            return before;
        }
        bool operator==(const Walk& o) const { return _at == o._at; }

    private:
        friend OrderedPlaces;
        void Skip()
        {
            while (_at < _places->size() && !(*_places)[_at].Held) ++_at;
        }
        Places* _places = nullptr;
        size_t _at = 0;
    };
    using const_iterator = Walk<const std::vector<Place>, const Entry>;
    using iterator = std::conditional_t<std::same_as<Entry, Key>, const_iterator, Walk<std::vector<Place>, Entry>>;

    OrderedPlaces() = default;
    OrderedPlaces(const OrderedPlaces&) = default;
    OrderedPlaces(OrderedPlaces&& o) noexcept { swap(o); }
    OrderedPlaces& operator=(const OrderedPlaces& o)
    {
        if (this == &o) return *this;
        _places.clear();  // its memory stays
        _places.reserve(o._places.size());
        for (const Place& place : o._places) _places.push_back(place);
        _heads = o._heads;
        _free = o._free;
        _size = o._size;
        return *this;
    }
    OrderedPlaces& operator=(OrderedPlaces&& o) noexcept
    {
        OrderedPlaces(std::move(o)).swap(*this);
        return *this;
    }
    void swap(OrderedPlaces& o) noexcept
    {
        std::swap(_places, o._places);
        std::swap(_heads, o._heads);
        std::swap(_free, o._free);
        std::swap(_size, o._size);
    }

    size_t size() const { return _size; }
    bool empty() const { return _size == 0; }
    iterator begin() { return {&_places, 0}; }
    iterator end() { return {&_places, _places.size()}; }
    const_iterator begin() const { return {&_places, 0}; }
    const_iterator end() const { return {&_places, _places.size()}; }

    iterator find(const auto& key) { return {&_places, Find(key)}; }
    const_iterator find(const auto& key) const { return {&_places, Find(key)}; }
    bool contains(const auto& key) const { return Find(key) < _places.size(); }

    template <class Other>
        requires(!std::convertible_to<Other, const_iterator>)
    size_t erase(const Other& key)
    {
        size_t at = Find(key);
        if (at >= _places.size()) return 0;
        Free(at);
        return 1;
    }
    iterator erase(const_iterator it)  // returns the iterator after the erased entry
    {
        Free(it._at);
        return {&_places, it._at};
    }
    void clear()
    {
        _places.clear();
        std::fill(_heads.begin(), _heads.end(), None);
        _free = None;
        _size = 0;
    }
    void reserve(size_t size)
    {
        _places.reserve(size);
        if (size > _heads.size()) Spread(std::bit_ceil(size));
    }

protected:
    static const Key& KeyOf(const Entry& entry)
    {
        if constexpr (std::same_as<Entry, Key>) return entry;
        else return entry.first;
    }
    static uint32_t HashOf(const auto& key)
    {
        size_t hash;
        if constexpr (std::same_as<Key, std::string>) hash = std::hash<std::string_view>()(key);
        else hash = std::hash<Key>()(key);
        return uint32_t(hash ^ hash >> 32);
    }
    size_t Find(const auto& key) const
    {
        if (_size == 0) return _places.size();
        uint32_t hash = HashOf(key);
        for (uint32_t at = _heads[hash & (_heads.size() - 1)]; at != None; at = _places[at].Next)
            if (_places[at].Hash == hash && KeyOf(*_places[at].Held) == key) return at;
        return _places.size();
    }
    template <class... Args> std::pair<iterator, bool> Add(const auto& key, Args&&... args)
    {
        if (size_t at = Find(key); at < _places.size()) return {iterator(&_places, at), false};
        uint32_t hash = HashOf(key);
        if (_size >= _heads.size()) Spread(_heads.empty() ? 8 : _heads.size() * 2);
        uint32_t at = _free;
        if (at == None)
        {
            at = uint32_t(_places.size());
            _places.emplace_back();
            try
            {
                _places[at].Held.emplace(std::forward<Args>(args)...);
            }
            catch (...)
            {
                _places.pop_back();
                throw;
            }
        }
        else
        {
            _places[at].Held.emplace(std::forward<Args>(args)...);
            _free = _places[at].Next;
        }
        _places[at].Hash = hash;
        uint32_t& head = _heads[hash & (_heads.size() - 1)];
        _places[at].Next = std::exchange(head, at);
        ++_size;
        return {iterator(&_places, at), true};
    }

private:
    void Free(size_t at)
    {
        uint32_t* link = &_heads[_places[at].Hash & (_heads.size() - 1)];
        while (*link != at) link = &_places[*link].Next;
        *link = _places[at].Next;
        _places[at].Held.reset();
        _places[at].Next = std::exchange(_free, uint32_t(at));
        --_size;
    }
    void Spread(size_t heads)
    {
        _heads.assign(heads, None);
        for (uint32_t at = 0; at < _places.size(); ++at)
            if (_places[at].Held) _places[at].Next = std::exchange(_heads[_places[at].Hash & (heads - 1)], at);
    }

    std::vector<Place> _places;
    std::vector<uint32_t> _heads;
    uint32_t _free = None;
    size_t _size = 0;
};

// Adding may move the values of others.
template <class K, class V> class OrderedMap : public OrderedPlaces<std::pair<const K, V>, K>
{
    using Places = OrderedPlaces<std::pair<const K, V>, K>;

public:
    using mapped_type = V;
    using typename Places::iterator;
    static constexpr bool AlwaysRenewed = true;  // by reading JSON

    OrderedMap() = default;
    OrderedMap(std::initializer_list<std::pair<const K, V>> entries)
    {
        for (const auto& [key, value] : entries) emplace(key, value);
    }

    std::pair<iterator, bool> emplace(K key, V value) { return Places::Add(key, std::move(key), std::move(value)); }
    std::pair<iterator, bool> insert_or_assign(K key, V value)
    {
        if (auto found = Places::find(key); found != Places::end())
        {
            found->second = std::move(value);
            return {found, false};
        }
        return emplace(std::move(key), std::move(value));
    }
    V& operator[](const K& key)
    {
        if (auto found = Places::find(key); found != Places::end()) return found->second;
        return emplace(key, V{}).first->second;
    }
    V& at(const auto& key) { return const_cast<V&>(std::as_const(*this).at(key)); }
    const V& at(const auto& key) const
    {
        auto found = Places::find(key);
        if (found == Places::end()) throw std::out_of_range("the key is not there");
        return found->second;
    }
    V Or(const auto& key, V otherwise) const
    {
        auto found = Places::find(key);
        return found == Places::end() ? otherwise : found->second;
    }
    bool operator==(const OrderedMap& o) const  // the same entries in any order
    {
        if (this->size() != o.size()) return false;
        for (const auto& [key, value] : *this)
            if (auto found = o.find(key); found == o.end() || !(found->second == value)) return false;
        return true;
    }
};

template <class K> class OrderedSet : public OrderedPlaces<K, K>
{
    using Places = OrderedPlaces<K, K>;

public:
    using typename Places::iterator;
    OrderedSet() = default;
    OrderedSet(std::initializer_list<K> keys)
    {
        for (const K& key : keys) insert(key);
    }
    std::pair<iterator, bool> insert(K key) { return Places::Add(key, std::move(key)); }
    bool operator==(const OrderedSet& o) const
    {
        if (this->size() != o.size()) return false;
        for (const K& key : *this)
            if (!o.contains(key)) return false;
        return true;
    }
};
