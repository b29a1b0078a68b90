#pragma once
#include "Engine/Data/Fields.h"
#include <cstring>
#include <limits>

// How the usual types are read, written and copied. Included by Fields.h.

namespace FieldDetail
{

bool ReadBool(const Json& json, Reading& reading);
int64_t ReadWhole(const Json& json, Reading& reading, int64_t least, int64_t most);
uint64_t ReadBigWhole(const Json& json, Reading& reading);
double ReadNumber(const Json& json, Reading& reading, double most);
void ReadText(std::string& to, const Json& json, Reading& reading);
char ReadLetter(const Json& json, Reading& reading);
int64_t ReadEnum(const Json& json, Reading& reading, const NameTable* names, int64_t least, int64_t most);
void WriteEnum(int64_t value, JsonWriter& writer, FieldRule rule, const NameTable* names);
void BeginRecord(JsonWriter& writer, const std::type_info& type);
void BeginList(JsonWriter& writer);
void EndList(JsonWriter& writer);
const Json::List& ItemsOf(const Json& json, Reading& reading);  // also of {"$values": […]}
using ReadEntry = void (*)(void* map, const std::string& key, const Json& value, bool first, Reading& reading);
void EachEntry(const Json& json, Reading& reading, void* map, ReadEntry read);

// ---- kinds of types ----

template <class T> inline constexpr bool IsChar = std::same_as<T, char>;
// clang-format off
template <class T> concept BigWhole = std::unsigned_integral<T> && sizeof(T) == 8;
template <class T> concept Whole = std::integral<T> && !std::same_as<T, bool> && !IsChar<T>;
template <class T> concept SmartPointer = requires(T p) { typename T::element_type; p.reset(); p.get(); };
template <class T> concept Optional = requires(T o) { o.has_value(); o.emplace(); o.reset(); };
template <class T> concept Map = requires { typename T::key_type; typename T::mapped_type; };
template <class T> concept Set = requires { typename T::key_type; } && !Map<T>;
template <class T> concept List =
    requires(T l, typename T::value_type v) { l.push_back(std::move(v)); l.begin(); } && !std::same_as<T, std::string>;
template <class T> concept Fixed = requires(T a) { std::tuple_size<T>::value; a.fill(a[0]); };
template <class T> concept Vector = requires(T v) { v.X; v.Y; { v + v } -> std::same_as<T>; };
template <class T> concept RawPointer = std::is_pointer_v<T>;
template <class T> concept Walkable = requires(const T& t) { t.begin(); t.end(); };
// clang-format on

template <class T> constexpr bool IsPlain()  // copied by assignment
{
    if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T> || std::same_as<T, std::string> || std::same_as<T, Json>)
        return true;
    else if constexpr (HasFields<T>) return std::is_trivially_copyable_v<T>;
    else if constexpr (Map<T>) return IsPlain<typename T::mapped_type>();
    else if constexpr (Set<T>) return true;
    else if constexpr (List<T> || Fixed<T> || Optional<T>) return IsPlain<typename T::value_type>();
    else return false;
}

template <class E> const NameTable* NamesIfAny()
{
    if constexpr (HasNames<E>) return &NamesOf(E{});
    else return nullptr;
}

// ---- keys of maps ----

template <class K> K ReadKey(const std::string& text, Reading& reading)
{
    if constexpr (std::constructible_from<K, const std::string&>) return K(text);
    else if constexpr (IsChar<K>)
    {
        if (text.size() != 1) reading.Fail("a key is one letter");
        return text[0];
    }
    else
    {
        K key{};
        FieldRules<K>::Read(key, Json(text), reading, {});
        return key;
    }
}

template <class K> std::string KeyText(const K& key)
{
    if constexpr (std::convertible_to<const K&, std::string>) return key;
    else if constexpr (IsChar<K>) return std::string(1, key);
    else if constexpr (HasNames<K>) return NameOf(key);
    else if constexpr (std::is_enum_v<K>) return std::to_string(int64_t(key));
    else return ToJson(key);
}

// ---- reading ----

template <class E> E ReadEnumOf(const Json& json, Reading& reading)
{
    using N = std::underlying_type_t<E>;
    constexpr int64_t most = sizeof(N) == 8 ? INT64_MAX : int64_t(std::numeric_limits<N>::max());
    return E(ReadEnum(json, reading, NamesIfAny<E>(), int64_t(std::numeric_limits<N>::min()), most));
}

template <class T> void ReadRecord(T& to, const Json& json, Reading& reading, FieldRule rule)
{
    if constexpr (std::is_move_assignable_v<T> && std::default_initializable<T>)
        if (json.IsNull() || rule & Replace) to = T{};
    if (json.IsNull()) return;
    FieldList fields = FieldsOf(to);
    if (!Vector<T> || json.IsObject()) return fields.Read(json, reading);

    const Json::List& numbers = json.Items();  // authored as [x, y]
    const size_t count = fields.All.size();
    if (numbers.size() != count) reading.Fail("a list of " + std::to_string(count) + " numbers is needed");
    for (size_t i = 0; i < numbers.size(); ++i)
        fields.All[i].Type->Read(fields.All[i].Value, numbers[i], reading, rule);
}

template <class T> void ReadPointer(T& to, const Json& json, Reading& reading, FieldRule rule)
{
    using Item = typename T::element_type;
    static_assert(!std::is_const_v<Item>, "include Engine/Data/Assets.h to refer to assets");
    if (json.IsNull()) return to.reset();
    if constexpr (std::default_initializable<Item>)
        if (!to || rule & Replace) to.reset(new Item());
    if (!to) reading.Fail("an object of this kind cannot be made by reading");
    FieldRules<Item>::Read(*to, json, reading, rule);
}

template <class T> void ReadMap(T& to, const Json& json, Reading& reading, FieldRule rule)
{
    constexpr bool renewed = requires { T::AlwaysRenewed; };
    if (json.IsNull() || rule & Replace || renewed) to.clear();
    EachEntry(json, reading, &to, [](void* map, const std::string& name, const Json& value, bool first, Reading& at) {
        auto key = ReadKey<typename T::key_type>(name, at);
        typename T::mapped_type item{};
        FieldRules<typename T::mapped_type>::Read(item, value, at, {});
        T& to = *static_cast<T*>(map);
        if (first) to.emplace(std::move(key), std::move(item));  // the first of one key counts
        else to.insert_or_assign(std::move(key), std::move(item));
    });
}

template <class T> void ReadList(T& to, const Json& json, Reading& reading, FieldRule rule)
{
    if (json.IsNull() || rule & Replace) to.clear();
    const Json::List& items = ItemsOf(json, reading);
    if constexpr (requires { to.reserve(0); }) to.reserve(to.size() + items.size());
    for (size_t i = 0; i < items.size(); ++i)
    {
        Reading::Step step(reading, i);
        typename T::value_type item{};
        FieldRules<typename T::value_type>::Read(item, items[i], reading, {});
        if constexpr (Set<T>) to.insert(std::move(item));
        else to.push_back(std::move(item));
    }
}

template <class T> void ReadFixed(T& to, const Json& json, Reading& reading)
{
    const Json::List& items = ItemsOf(json, reading);
    if (items.size() > to.size()) reading.Fail("more than " + std::to_string(to.size()) + " items");
    T read{};
    for (size_t i = 0; i < items.size(); ++i)
    {
        Reading::Step step(reading, i);
        FieldRules<typename T::value_type>::Read(read[i], items[i], reading, {});
    }
    to = std::move(read);
}

}  // namespace FieldDetail

template <class T> void FieldRules<T>::Read(T& to, const Json& json, Reading& reading, FieldRule rule)
{
    using namespace FieldDetail;
    using Limits = std::numeric_limits<T>;
    if constexpr (std::same_as<T, Json>) to = json;
    else if constexpr (std::same_as<T, bool>) to = ReadBool(json, reading);
    else if constexpr (BigWhole<T>) to = ReadBigWhole(json, reading);
    else if constexpr (Whole<T>) to = T(ReadWhole(json, reading, Limits::min(), Limits::max()));
    else if constexpr (std::floating_point<T>) to = T(ReadNumber(json, reading, Limits::max()));
    else if constexpr (std::same_as<T, std::string>) ReadText(to, json, reading);
    else if constexpr (IsChar<T>) to = ReadLetter(json, reading);
    else if constexpr (std::is_enum_v<T>) to = ReadEnumOf<T>(json, reading);
    else if constexpr (HasFields<T>) ReadRecord(to, json, reading, rule);
    else if constexpr (SmartPointer<T>) ReadPointer(to, json, reading, rule);
    else if constexpr (Optional<T>)
    {
        if (json.IsNull()) return to.reset();
        typename T::value_type value{};
        FieldRules<typename T::value_type>::Read(value, json, reading, rule);
        to = std::move(value);
    }
    else if constexpr (Map<T>) ReadMap(to, json, reading, rule);
    else if constexpr (Set<T> || List<T>) ReadList(to, json, reading, rule);
    else if constexpr (Fixed<T>) ReadFixed(to, json, reading);
    else static_assert(sizeof(T) == 0, "give this type Fields, or rules of its own");
}

// ---- writing ----

namespace FieldDetail
{

template <class T> void WriteRecord(const T& value, JsonWriter& writer)
{
    if constexpr (Vector<T>) writer.Begin('{');
    else BeginRecord(writer, typeid(value));
    FieldList fields(writer);
    const_cast<T&>(value).Fields(fields);
    writer.End('}');
}

template <class T> void WriteMap(const T& value, JsonWriter& writer, FieldRule rule)
{
    if (rule & EmptyAsNull && value.empty()) return writer.Null();
    writer.Begin('{');
    for (const auto& [key, item] : value)
    {
        writer.Name(KeyText(key));
        FieldRules<typename T::mapped_type>::Write(item, writer, rule);
    }
    writer.End('}');
}

template <class T> void WriteList(const T& value, JsonWriter& writer, FieldRule rule)
{
    using Item = std::remove_cvref_t<typename T::value_type>;
    BeginList(writer);
    for (const Item& item : value) FieldRules<Item>::Write(item, writer, rule);
    EndList(writer);
}

}  // namespace FieldDetail

template <class T> void FieldRules<T>::Write(const T& value, JsonWriter& writer, FieldRule rule)
{
    using namespace FieldDetail;
    if constexpr (std::same_as<T, Json>) writer.Value(value);
    else if constexpr (std::same_as<T, bool>) writer.Bool(value);
    else if constexpr (BigWhole<T>) writer.BigWhole(value);
    else if constexpr (Whole<T>) writer.Whole(value);
    else if constexpr (std::same_as<T, float>) writer.Number(value);
    else if constexpr (std::floating_point<T>) writer.Number(double(value));
    else if constexpr (IsChar<T>) writer.Text({&value, 1});
    else if constexpr (std::convertible_to<const T&, std::string_view>) writer.Text(value);
    else if constexpr (std::is_enum_v<T>) WriteEnum(int64_t(value), writer, rule, NamesIfAny<T>());
    else if constexpr (HasFields<T>) WriteRecord(value, writer);
    else if constexpr (SmartPointer<T> || Optional<T> || RawPointer<T>)
    {
        using Item = std::remove_cvref_t<decltype(*value)>;
        if (value) FieldRules<Item>::Write(*value, writer, rule);
        else writer.Null();
    }
    else if constexpr (Map<T>) WriteMap(value, writer, rule);
    else if constexpr (Walkable<T>) WriteList(value, writer, rule);
    else static_assert(sizeof(T) == 0, "give this type Fields, or rules of its own");
}

// ---- copying ----

namespace FieldDetail
{

template <class T> void CopyItem(T& to, const T& from, const Copying& place)
{
    FieldRules<T>::Copy(to, from, place);
    if constexpr (requires { to.SetFieldName("", nullptr); }) to.SetFieldName(place.Path(), place.Holder);
}

}  // namespace FieldDetail

template <class T> void FieldRules<T>::Copy(T& to, const T& from, const Copying& place)
{
    using namespace FieldDetail;
    if constexpr (IsPlain<T>()) to = from;
    else if constexpr (HasFields<T>) CopyFields(to, from, place);
    else if constexpr (SmartPointer<T>)
    {
        using Item = typename T::element_type;
        if constexpr (std::is_const_v<Item> || std::is_polymorphic_v<Item>) to = from;  // assets are shared
        else
        {
            if (!from) return to.reset();
            if constexpr (std::default_initializable<Item>) to.reset(new Item());
            FieldRules<Item>::Copy(*to, *from, place);
        }
    }
    else if constexpr (Optional<T>)
    {
        if (!from) return to.reset();
        FieldRules<typename T::value_type>::Copy(to.emplace(), *from, place);
    }
    else if constexpr (Map<T>)
    {
        to.clear();
        if constexpr (requires { to.reserve(0); }) to.reserve(from.size());  // the copies stay where they are named
        for (const auto& [key, item] : from)
        {
            auto copy = to.emplace(key, typename T::mapped_type{}).first;
            CopyItem(copy->second, item, place.Member(KeyText(key).c_str()));
        }
    }
    else if constexpr (List<T> || Fixed<T>)
    {
        if constexpr (List<T>) to.clear(), to.resize(from.size());
        auto copy = to.begin();
        size_t index = 0;
        for (const auto& item : from) CopyItem(*copy++, item, place.Item(index++));
    }
    else to = from;
}

// ---- the same rules behind plain pointers ----

template <class T> struct FieldCalls
{
    static void Read(void* to, const Json& json, Reading& reading, FieldRule rule)
    {
        FieldRules<T>::Read(*static_cast<T*>(to), json, reading, rule);
    }
    static void Test(const Json& json, Reading& reading, FieldRule rule)
    {
        T value{};
        FieldRules<T>::Read(value, json, reading, rule);
    }
    static void Write(const void* value, JsonWriter& writer, FieldRule rule)
    {
        FieldRules<T>::Write(*static_cast<const T*>(value), writer, rule);
    }
    static void Copy(void* to, const void* from, const Copying& place)
    {
        FieldRules<T>::Copy(*static_cast<T*>(to), *static_cast<const T*>(from), place);
    }
    static bool IsNull(const void* value)
    {
        using namespace FieldDetail;
        if constexpr (std::same_as<T, Json>) return static_cast<const Json*>(value)->IsNull();
        else if constexpr (SmartPointer<T> || Optional<T> || RawPointer<T>) return !*static_cast<const T*>(value);
        else return false;
    }
};

template <class T, bool Assignable> constexpr FieldType MakeFieldType()
{
    FieldType type{.Write = FieldCalls<T>::Write, .IsNull = FieldCalls<T>::IsNull};
    if constexpr (Assignable) type.Read = FieldCalls<T>::Read, type.Copy = FieldCalls<T>::Copy;
    if constexpr (Assignable && std::default_initializable<T>) type.Test = FieldCalls<T>::Test;
    return type;
}
template <class T, bool Assignable> inline constexpr FieldType FieldTypeOf = MakeFieldType<T, Assignable>();

template <class T> FieldList& FieldList::operator()(const char* name, T&& value, FieldRule rule)
{
    using Value = std::remove_cvref_t<T>;
    constexpr bool assignable = std::is_lvalue_reference_v<T> && !std::is_const_v<std::remove_reference_t<T>> &&
                                !std::is_pointer_v<Value> && !std::same_as<Value, std::string_view>;
    if constexpr (!assignable) rule = rule | WriteOnly;
    if constexpr (requires { value.SetFieldName(name, Holder); })
        value.SetFieldName(Place ? Place->Member(name).Path() : name, Holder);
    Add({name, const_cast<Value*>(&value), &FieldTypeOf<Value, assignable>, rule});
    return *this;
}

template <FieldNames Names, class... T> FieldList& FieldList::Named(T&&... members)
{
    static_assert(Names.ArePlain && (std::is_lvalue_reference_v<T> && ...),
        "FIELDS takes members only; anything else is written f(\"Name\", value, rule)");
    const char* name = Names.Text;
    (((*this)(name, members), name += std::strlen(name) + 1), ...);
    return *this;
}

template <class Map> FieldList& FieldList::Rest(Map& others)
{
    if (!_writer) Add({nullptr, &others, &FieldTypeOf<Map, true>, {}});
    else
        for (const auto& [name, value] : others)
        {
            _writer->Name(name);
            FieldRules<typename Map::mapped_type>::Write(value, *_writer, {});
        }
    return *this;
}

struct Colour;
template <> struct FieldRules<Colour>  // "#rrggbb"
{
    static void Read(Colour& to, const Json& json, Reading& reading, FieldRule rule);
    static void Write(const Colour& value, JsonWriter& writer, FieldRule rule);
    static void Copy(Colour& to, const Colour& from, const Copying& place);
};
