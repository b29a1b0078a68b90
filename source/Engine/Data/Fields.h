#pragma once
#include "Engine/Data/Json.h"
#include "Engine/Data/Names.h"
#include <limits>
#include <memory>

class Assets;
class FieldList;

// One description of the members of a record, component or asset:
//
//     void PieceHealth::Fields(FieldList& f)
//     {
//         f("_startingHealth", _startingHealth)("Steps", Steps, Replace)("IsDone", IsDone());
//     }
//
// Reading JSON, writing it and copying all go through it. A base class lists its own first: Base::Fields(f).

enum FieldRule : uint8_t {
    // Usually lists get what is read appended, and records are filled in place.
    Replace = 1,    // lists, maps and records are made anew
    WriteOnly = 2,  // computed; what cannot be assigned to is so by itself
    ReadOnly = 4,   // an earlier name, still read
    ByName = 8,     // an enumeration written by name in records too
    SkipNull = 16,  // not written while it is null
    AddTo = 32,     // a map keeps its other entries
};
constexpr FieldRule operator|(FieldRule a, FieldRule b) { return FieldRule(int(a) | int(b)); }

// What is being read. Its errors name the place: "dialogs/play.json PlayDialog._prices[2].Count: …".
class Reading
{
public:
    explicit Reading(std::string where, bool strict = false, void* context = nullptr)
        : Where(std::move(where)), Strict(strict), Context(context)
    {}
    explicit Reading(const std::type_info& type) : _type(&type) {}

    std::string Where;          // file and object
    bool Strict = false;        // assets: an unknown member is a fault
    Assets* Sources = nullptr;  // where members that refer to assets find them
    void* Context = nullptr;    // for types with rules of their own, such as references into a scene

    [[noreturn]] void Fail(std::string_view what) const;
    std::string Place() const;

    class Step  // one member or item further in
    {
    public:
        Step(Reading& reading, std::string_view name) : _reading(reading), _outer(reading._step), _name(name)
        {
            reading._step = this;
        }
        Step(Reading& reading, size_t index) : _reading(reading), _outer(reading._step), _index(index)
        {
            reading._step = this;
        }
        ~Step() { _reading._step = _outer; }
        Step(const Step&) = delete;

    private:
        friend class Reading;
        Reading& _reading;
        const Step* _outer;
        std::string_view _name;
        size_t _index = 0;
    };

private:
    const std::type_info* _type = nullptr;
    const Step* _step = nullptr;
};

struct Copying
{
    void* Context = nullptr;  // for types with rules of their own
};

// How values of one type are read, written and copied. Specialise it for a type of your own.
template <class T> struct FieldRules
{
    static void Read(T& to, const Json& json, Reading& reading, FieldRule rule);
    static void Write(const T& value, JsonWriter& writer, FieldRule rule);
    static void Copy(T& to, const T& from, Copying& copying);
};

struct FieldType
{
    void (*Read)(void* to, const Json& json, Reading& reading, FieldRule rule);
    void (*Test)(const Json& json, Reading& reading, FieldRule rule);  // reads into a value that is thrown away
    void (*Write)(const void* value, JsonWriter& writer, FieldRule rule);
    void (*Copy)(void* to, const void* from, Copying& copying);
    bool (*IsNull)(const void* value);
};

class FieldList
{
public:
    struct Field
    {
        const char* Name;
        void* Value;
        const FieldType* Type;
        FieldRule Rule;
    };

    FieldList() = default;
    explicit FieldList(JsonWriter& writer) : _writer(&writer) {}

    template <class T> FieldList& operator()(const char* name, T&& value, FieldRule rule = {});
    template <class Map> FieldList& Rest(Map& others);  // every other member; comes last

    std::vector<Field> All;  // empty while writing

    void Read(const Json& json, Reading& reading);
    void Test(const Json& json, Reading& reading);
    void CopyFrom(const FieldList& from, Copying& copying);  // of one class

private:
    void Add(const Field& field);
    template <class Use> void Match(const Json& json, Reading& reading, Use use);
    JsonWriter* _writer = nullptr;
};

template <class T>
concept HasFields = requires(T& record, FieldList& f) { record.Fields(f); };

// ---- whole records ----

template <class T> std::string ToJson(const T& value, Writing how = {})
{
    JsonWriter writer(how);
    FieldRules<T>::Write(value, writer, {});
    return writer.Take();
}

// Only members that are there change. When something is wrong it throws BadData and the value stays as it was.
template <class T, std::same_as<Json> J> void FromJson(T& to, const J& json, Reading reading = Reading(typeid(T)))
{
    if constexpr (HasFields<T>)
    {
        FieldList fields;
        to.Fields(fields);
        fields.Test(json, reading);
        fields.Read(json, reading);
    }
    else
    {
        T read{};
        FieldRules<T>::Read(read, json, reading, {});
        to = std::move(read);
    }
}
template <class T> void FromJson(T& to, std::string_view text)
{
    Reading reading(typeid(T));
    FromJson(to, Json::Parse(text, reading.Place()), reading);
}
template <class T> T FromJson(std::string_view text)
{
    T value{};
    FromJson(value, text);
    return value;
}
template <class T, std::same_as<Json> J> T FromJson(const J& json)
{
    T value{};
    FromJson(value, json);
    return value;
}

template <HasFields T> void CopyFields(T& to, const T& from, Copying copying = {})
{
    FieldList a, b;
    to.Fields(a);
    const_cast<T&>(from).Fields(b);
    a.CopyFrom(b, copying);
}

// ---- the rules of the usual types ----

namespace FieldDetail
{
bool ReadBool(const Json& json, Reading& reading);
int64_t ReadWhole(const Json& json, Reading& reading, int64_t least, int64_t most);
uint64_t ReadBigWhole(const Json& json, Reading& reading);
double ReadNumber(const Json& json, Reading& reading, double most);
void ReadText(std::string& to, const Json& json, Reading& reading);
int64_t ReadEnum(const Json& json, Reading& reading, const NameTable* names, int64_t least, int64_t most);
void WriteEnum(int64_t value, JsonWriter& writer, FieldRule rule, const NameTable* names);
void BeginRecord(JsonWriter& writer, const std::type_info& type);
void BeginList(JsonWriter& writer);
void EndList(JsonWriter& writer);
const Json::List& ItemsOf(const Json& json, Reading& reading);  // also of {"$values": […]}
void EachEntry(const Json& json, Reading& reading, void* map,
    void (*read)(void* map, const std::string& key, const Json& value, bool first, Reading&));

template <class T> inline constexpr bool IsChar = std::same_as<T, char>;
// clang-format off
template <class T> concept BigWhole = std::unsigned_integral<T> && sizeof(T) == 8;
template <class T> concept Whole = std::integral<T> && !std::same_as<T, bool> && !IsChar<T>;
template <class T> concept Pointer = requires(T p) { typename T::element_type; p.reset(); p.get(); };
template <class T> concept Optional = requires(T o) { o.has_value(); o.emplace(); o.reset(); };
template <class T> concept Map = requires { typename T::key_type; typename T::mapped_type; };
template <class T> concept Set = requires { typename T::key_type; } && !Map<T>;
template <class T> concept List =
    requires(T l, typename T::value_type v) { l.push_back(std::move(v)); l.begin(); } && !std::same_as<T, std::string>;
template <class T> concept Fixed = requires(T a) { std::tuple_size<T>::value; a.fill(a[0]); };
template <class T> concept Vector = requires(T v) { v.X; v.Y; { v + v } -> std::same_as<T>; };
template <class T> concept RawPointer = std::is_pointer_v<T>;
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

// How to make one value of its own, base classes included.
template <class P> void Renew(P& pointer)
{
    using T = std::remove_const_t<typename P::element_type>;
    if constexpr (std::default_initializable<T>) pointer.reset(new T());
}
}  // namespace FieldDetail

template <class T> void FieldRules<T>::Read(T& to, const Json& json, Reading& reading, FieldRule rule)
{
    using namespace FieldDetail;
    if constexpr (std::same_as<T, Json>) to = json;
    else if constexpr (std::same_as<T, bool>) to = ReadBool(json, reading);
    else if constexpr (BigWhole<T>) to = ReadBigWhole(json, reading);
    else if constexpr (Whole<T>)
        to = T(ReadWhole(json, reading, std::numeric_limits<T>::min(), std::numeric_limits<T>::max()));
    else if constexpr (std::floating_point<T>) to = T(ReadNumber(json, reading, std::numeric_limits<T>::max()));
    else if constexpr (std::same_as<T, std::string>) ReadText(to, json, reading);
    else if constexpr (IsChar<T>)
    {
        std::string text;
        ReadText(text, json, reading);
        if (text.size() > 1) reading.Fail("one letter is needed");
        to = text.empty() ? '\0' : text[0];
    }
    else if constexpr (std::is_enum_v<T>)
    {
        using N = std::underlying_type_t<T>;
        const NameTable* names = nullptr;
        if constexpr (HasNames<T>) names = &NamesOf(T{});
        constexpr int64_t most = sizeof(N) == 8 ? INT64_MAX : int64_t(std::numeric_limits<N>::max());
        to = T(ReadEnum(json, reading, names, int64_t(std::numeric_limits<N>::min()), most));
    }
    else if constexpr (HasFields<T>)
    {
        if constexpr (std::is_move_assignable_v<T> && std::default_initializable<T>)
            if (json.IsNull() || rule & Replace) to = T{};
        if (json.IsNull()) return;
        FieldList fields;
        to.Fields(fields);
        if constexpr (Vector<T>)
            if (json.IsList())  // authored as [x, y]
            {
                if (json.Items().size() != fields.All.size())
                    reading.Fail("needs " + std::to_string(fields.All.size()) + " numbers");
                for (size_t i = 0; i < fields.All.size(); ++i)
                    fields.All[i].Type->Read(fields.All[i].Value, json.Items()[i], reading, rule);
                return;
            }
        fields.Read(json, reading);
    }
    else if constexpr (Pointer<T>)
    {
        using Item = typename T::element_type;
        static_assert(!std::is_const_v<Item>, "include Engine/Data/Assets.h to refer to assets");
        if (json.IsNull()) return to.reset();
        if (!to || rule & Replace) Renew(to);
        if (!to) reading.Fail("an object of this kind cannot be made by reading");
        FieldRules<Item>::Read(*to, json, reading, rule);
    }
    else if constexpr (Optional<T>)
    {
        if (json.IsNull()) return to.reset();
        typename T::value_type value{};
        FieldRules<typename T::value_type>::Read(value, json, reading, rule);
        to = std::move(value);
    }
    else if constexpr (Map<T>)
    {
        constexpr bool renewed = requires { T::AlwaysRenewed; };
        if (json.IsNull() || rule & Replace || (renewed && !(rule & AddTo))) to.clear();
        EachEntry(json, reading, &to,
            [](void* map, const std::string& name, const Json& value, bool first, Reading& reading) {
                auto key = ReadKey<typename T::key_type>(name, reading);
                typename T::mapped_type item{};
                FieldRules<typename T::mapped_type>::Read(item, value, reading, {});
                T& to = *static_cast<T*>(map);
                if (first) to.emplace(std::move(key), std::move(item));  // the first of one key counts
                else to.insert_or_assign(std::move(key), std::move(item));
            });
    }
    else if constexpr (Set<T> || List<T>)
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
    else if constexpr (Fixed<T>)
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
    else static_assert(sizeof(T) == 0, "give this type Fields, or rules of its own");
}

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
    else if constexpr (std::is_enum_v<T>)
    {
        const NameTable* names = nullptr;
        if constexpr (HasNames<T>) names = &NamesOf(T{});
        WriteEnum(int64_t(value), writer, rule, names);
    }
    else if constexpr (HasFields<T>)
    {
        if constexpr (Vector<T>) writer.Begin('{');
        else BeginRecord(writer, typeid(value));
        FieldList fields(writer);
        const_cast<T&>(value).Fields(fields);
        writer.End('}');
    }
    else if constexpr (Pointer<T> || Optional<T> || RawPointer<T>)
    {
        using Item = std::remove_cvref_t<decltype(*value)>;
        if (value) FieldRules<Item>::Write(*value, writer, rule);
        else writer.Null();
    }
    else if constexpr (Map<T>)
    {
        writer.Begin('{');
        for (const auto& [key, item] : value)
        {
            writer.Name(KeyText(key));
            FieldRules<typename T::mapped_type>::Write(item, writer, rule);
        }
        writer.End('}');
    }
    else if constexpr (requires {
                           value.begin();
                           value.end();
                       })
    {
        BeginList(writer);
        using Item = std::remove_cvref_t<typename T::value_type>;
        for (const Item& item : value) FieldRules<Item>::Write(item, writer, rule);
        EndList(writer);
    }
    else static_assert(sizeof(T) == 0, "give this type Fields, or rules of its own");
}

template <class T> void FieldRules<T>::Copy(T& to, const T& from, Copying& copying)
{
    using namespace FieldDetail;
    if constexpr (IsPlain<T>()) to = from;
    else if constexpr (HasFields<T>)
    {
        FieldList a, b;
        to.Fields(a);
        const_cast<T&>(from).Fields(b);
        a.CopyFrom(b, copying);
    }
    else if constexpr (Pointer<T>)
    {
        using Item = typename T::element_type;
        if constexpr (std::is_const_v<Item> || std::is_polymorphic_v<Item>) to = from;  // assets are shared
        else
        {
            if (!from) return to.reset();
            Renew(to);
            FieldRules<Item>::Copy(*to, *from, copying);
        }
    }
    else if constexpr (Optional<T>)
    {
        if (!from) return to.reset();
        FieldRules<typename T::value_type>::Copy(to.emplace(), *from, copying);
    }
    else if constexpr (Map<T>)
    {
        to.clear();
        for (const auto& [key, item] : from)
        {
            typename T::mapped_type copy{};
            FieldRules<typename T::mapped_type>::Copy(copy, item, copying);
            to.emplace(key, std::move(copy));
        }
    }
    else if constexpr (List<T>)
    {
        to.clear();
        to.resize(from.size());
        auto place = to.begin();
        for (const auto& item : from) FieldRules<typename T::value_type>::Copy(*place++, item, copying);
    }
    else if constexpr (Fixed<T>)
        for (size_t i = 0; i < from.size(); ++i) FieldRules<typename T::value_type>::Copy(to[i], from[i], copying);
    else to = from;
}

template <class T, bool Assignable>
inline constexpr FieldType FieldTypeOf{
    [] {
        if constexpr (Assignable)
            return +[](void* to, const Json& json, Reading& reading, FieldRule rule) {
                FieldRules<T>::Read(*static_cast<T*>(to), json, reading, rule);
            };
        else return nullptr;
    }(),
    [] {
        if constexpr (Assignable && std::default_initializable<T>)
            return +[](const Json& json, Reading& reading, FieldRule rule) {
                T value{};
                FieldRules<T>::Read(value, json, reading, rule);
            };
        else return nullptr;
    }(),
    [](const void* value, JsonWriter& writer, FieldRule rule) {
        FieldRules<T>::Write(*static_cast<const T*>(value), writer, rule);
    },
    [] {
        if constexpr (Assignable)
            return +[](void* to, const void* from, Copying& copying) {
                FieldRules<T>::Copy(*static_cast<T*>(to), *static_cast<const T*>(from), copying);
            };
        else return nullptr;
    }(),
    [](const void* value) {
        if constexpr (std::same_as<T, Json>) return static_cast<const Json*>(value)->IsNull();
        else if constexpr (FieldDetail::Pointer<T> || FieldDetail::Optional<T> || FieldDetail::RawPointer<T>)
            return !*static_cast<const T*>(value);
        else return false;
    }};

template <class T> FieldList& FieldList::operator()(const char* name, T&& value, FieldRule rule)
{
    using Value = std::remove_cvref_t<T>;
    constexpr bool assignable = std::is_lvalue_reference_v<T> && !std::is_const_v<std::remove_reference_t<T>> &&
                                !std::is_pointer_v<Value> && !std::same_as<Value, std::string_view>;
    if constexpr (!assignable) rule = rule | WriteOnly;
    Add({name, const_cast<Value*>(&value), &FieldTypeOf<Value, assignable>, rule});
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
    static void Copy(Colour& to, const Colour& from, Copying& copying);
};
