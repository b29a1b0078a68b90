#pragma once
#include "Engine/Data/Fields.h"
#include "Engine/Data/OrderedMap.h"

// The map of stored records and authored assets. In JSON it is an object; assets may also list {Key, Value} pairs, of
// which the first of one key counts.
template <class K, class V> class SDictionary : public OrderedMap<K, V>
{
public:
    using OrderedMap<K, V>::OrderedMap;
    SDictionary(OrderedMap<K, V> map) : OrderedMap<K, V>(std::move(map)) {}

    int Count() const { return int(this->size()); }
    bool ContainsKey(const auto& key) const { return this->contains(key); }
    bool TryGetValue(const auto& key, V& value) const  // the default value when it is absent
    {
        auto found = this->find(key);
        value = found == this->end() ? V{} : found->second;
        return found != this->end();
    }
    void Add(K key, V value)
    {
        if (!this->emplace(std::move(key), std::move(value)).second)
            throw std::invalid_argument("the key is there already");
    }
    bool Remove(const auto& key) { return this->erase(key) > 0; }
    bool Remove(const K& key, const V& value) { return Contains(key, value) && Remove(key); }
    bool Contains(const K& key, const V& value) const
    {
        auto found = this->find(key);
        return found != this->end() && found->second == value;
    }
    void Clear() { this->clear(); }

    std::string ToString() const  // [a:1, b:2]
    {
        std::string text;
        for (const auto& [key, value] : *this) text += (text.empty() ? "" : ", ") + TextOf(key) + ":" + TextOf(value);
        return "[" + text + "]";
    }

private:
    static std::string TextOf(const auto& value)
    {
        Json json = Json::Parse(ToJson(value, WithNames));
        return json.IsNull() ? "" : json.IsText() ? json.AsText() : json.Text();
    }
};
