#pragma once
#include "Engine/Base/Object.h"
#include "Engine/Data/Json.h"
#include "Engine/Data/Names.h"
#include <memory>

class Assets;
class FieldList;

// One description of the members of a record, component or asset:
//
//     void PieceHealth::Fields(FieldList& f)
//     {
//         f.FIELDS(_startingHealth, _bar);
//         f("Steps", Steps, Replace)("IsDone", IsDone());
//     }
//
// Reading JSON, writing it and copying all go through it. A base class lists its own first: Base::Fields(f).
// FIELDS takes the names from the code. Members that are stored or sent have theirs written out, as a renamed member
// must still be found under its old name.
#define FIELDS(...) Named<#__VA_ARGS__>(__VA_ARGS__)

enum FieldRule : uint8_t {
    // Usually lists get what is read appended, and records are filled in place.
    Replace = 1,       // lists, maps and records are made anew
    WriteOnly = 2,     // computed; what cannot be assigned to is so by itself
    ReadOnly = 4,      // an earlier name, still read
    ByName = 8,        // an enumeration written by name in records too
    SkipNull = 16,     // not written while it is null
    EmptyAsNull = 32,  // a map without entries is written as null
};
constexpr FieldRule operator|(FieldRule a, FieldRule b) { return FieldRule(int(a) | int(b)); }

// What is being read. Its errors name the place: "dialogs/play.json PlayDialog._prices[2].Count: …".
class Reading
{
public:
    // Names file and object when it takes a search to find them. The member is the outermost one.
    struct Search
    {
        virtual std::string PlaceOf(std::string_view member) const = 0;

    protected:
        ~Search() = default;
    };

    explicit Reading(std::string where, bool strict = false, void* context = nullptr)
        : Where(std::move(where)), Strict(strict), Context(context)
    {}
    explicit Reading(const Search& search, void* context = nullptr) : Strict(true), Context(context), _search(&search)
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
    const Search* _search = nullptr;
    const Step* _step = nullptr;
};

// Where in an object is being copied to. Errors name what lies there: "Buttons HomeButtons._rows[2].Icon is not set".
struct Copying
{
    const Object* Holder = nullptr;
    const Copying* Outer = nullptr;  // none: the holder itself
    const char* Name = nullptr;      // none: an item of a list
    size_t Index = 0;

    Copying Member(const char* name) const { return {Holder, this, name}; }
    Copying Item(size_t index) const { return {Holder, this, nullptr, index}; }
    const char* Path() const;  // stays for the whole run
};

// How values of one type are read, written and copied. Specialise it for a type of your own.
template <class T> struct FieldRules
{
    static void Read(T& to, const Json& json, Reading& reading, FieldRule rule);
    static void Write(const T& value, JsonWriter& writer, FieldRule rule);
    static void Copy(T& to, const T& from, const Copying& place);
};

// A type's FieldRules as plain function pointers. What a type cannot do is null.
struct FieldType
{
    void (*Read)(void* to, const Json& json, Reading& reading, FieldRule rule) = nullptr;
    void (*Test)(const Json& json, Reading& reading, FieldRule rule) = nullptr;  // into a value that is thrown away
    void (*Write)(const void* value, JsonWriter& writer, FieldRule rule) = nullptr;
    void (*Copy)(void* to, const void* from, const Copying& place) = nullptr;
    bool (*IsNull)(const void* value) = nullptr;
};

// A list of members as it stands in the code, taken apart: each name ends with a zero.
template <size_t Size> struct FieldNames
{
    char Text[Size]{};
    bool ArePlain;  // neither "Size.X" nor "*_button": no template could name these
    consteval FieldNames(const char (&list)[Size])
        : ArePlain(std::string_view(list).find_first_of(".>([:*") == std::string_view::npos)
    {
        size_t end = 0;
        for (const char c : list)
            if (c != ' ') Text[end++] = c == ',' ? '\0' : c;
    }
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
    template <FieldNames Names, class... T> FieldList& Named(T&&... members);  // see FIELDS
    template <class Map> FieldList& Rest(Map& others);                         // every other member; comes last

    std::vector<Field> All;          // empty while writing
    const Object* Holder = nullptr;  // in which they lie, for errors
    const Copying* Place = nullptr;  // of a record within it

    void Read(const Json& json, Reading& reading);
    void Test(const Json& json, Reading& reading);
    void CopyFrom(const FieldList& from, const Copying& place);  // of one class

private:
    void Add(const Field& field);
    template <class Use> void Match(const Json& json, Reading& reading, Use use);
    JsonWriter* _writer = nullptr;
};

template <class T>
concept HasFields = requires(T& record, FieldList& f) { record.Fields(f); };

// ---- whole records ----

template <HasFields T> FieldList FieldsOf(T& record)
{
    FieldList fields;
    if constexpr (std::derived_from<T, Object>) fields.Holder = &record;
    record.Fields(fields);
    return fields;
}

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
        FieldList fields = FieldsOf(to);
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

template <HasFields T> void CopyFields(T& to, const T& from, const Copying& place = {})
{
    FieldList fields;
    Copying whole = place;
    if constexpr (std::derived_from<T, Object>) whole = {&to};
    fields.Holder = whole.Holder;
    fields.Place = whole.Outer ? &whole : nullptr;
    to.Fields(fields);
    fields.CopyFrom(FieldsOf(const_cast<T&>(from)), whole);
}

#include "Engine/Data/FieldRules.h"
