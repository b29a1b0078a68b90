#pragma once
#include <concepts>
#include <cstdint>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

// A text or asset that cannot be read. Says where; never quotes a player's data.
struct BadData : std::runtime_error
{
    using std::runtime_error::runtime_error;
};

// Any JSON value. Members keep their order. Copies share their lists and objects until one of them is changed, so
// copying a value ends what references to its parts may be used for: through them the copy would change too.
class Json
{
public:
    struct Member;
    using List = std::vector<Json>;
    using Object = std::vector<Member>;
    enum class Kind : uint8_t { Null, Bool, Whole, BigWhole, Number, Text, List, Object };

    static constexpr int MaxDepth = 400;
    static constexpr size_t MaxText = 32 << 20;     // bytes
    static constexpr size_t MaxValues = 4'000'000;  // in one text

    Json();
    Json(std::nullptr_t) : Json() {}
    template <std::same_as<bool> B> Json(B value) : Json(Exactly{}, bool(value)) {}
    template <std::signed_integral N> Json(N value) : Json(Exactly{}, int64_t(value)) {}
    template <std::unsigned_integral N>
        requires(!std::same_as<N, bool>)
    Json(N value) : Json(Exactly{}, uint64_t(value))
    {}
    template <std::floating_point N> Json(N value) : Json(Exactly{}, double(value)) {}
    Json(const char* text);
    Json(std::string_view text);
    Json(std::string text);
    Json(List items);
    Json(Object members);
    Json(const Json&);
    Json(Json&&) noexcept;
    Json& operator=(const Json&);
    Json& operator=(Json&&) noexcept;
    ~Json();

    // Throws BadData: "<source>: line 3, column 14: …".
    static Json Parse(std::string_view text, std::string_view source = {});
    std::string Text() const;  // compact

    Kind Type() const { return Kind(_value.index()); }
    bool IsNull() const { return Type() == Kind::Null; }
    bool IsNumber() const { return Type() >= Kind::Whole && Type() <= Kind::Number; }
    bool IsText() const { return Type() == Kind::Text; }
    bool IsList() const { return Type() == Kind::List; }
    bool IsObject() const { return Type() == Kind::Object; }

    // The value, or the given one when this is of another kind.
    bool AsBool(bool otherwise = false) const;
    int64_t AsWhole(int64_t otherwise = 0) const;
    uint64_t AsBigWhole(uint64_t otherwise = 0) const;
    double AsNumber(double otherwise = 0) const;
    const std::string& AsText() const;  // empty when it is no text
    const List& Items() const;          // empty when it is no list
    const Object& Members() const;      // empty when it is no object
    List& Items();                      // becomes a list when null
    Object& Members();                  // becomes an object when null

    const Json* Find(std::string_view name) const;        // none when absent or no object
    const Json& operator[](std::string_view name) const;  // null when absent
    Json& operator[](std::string_view name);              // added when absent
    void Remove(std::string_view name);
    void Add(Json item) { Items().push_back(std::move(item)); }

    bool operator==(const Json&) const;

private:
    struct Exactly
    {};
    Json(Exactly, bool value);
    Json(Exactly, int64_t value);
    Json(Exactly, uint64_t value);
    Json(Exactly, double value);
    template <class T> using Shared = std::shared_ptr<T>;  // none when it was moved from
    template <class T> const T& Read() const;
    template <class T> T& Change();
    std::variant<std::monostate, bool, int64_t, uint64_t, double, std::string, Shared<List>, Shared<Object>> _value;
};

struct Json::Member
{
    std::string Name;
    Json Value;
};

struct Writing
{
    bool Names = false;  // enumerations by name, as in assets; else by number
    bool Types = false;  // objects begin with their class as "$type", lists are objects of "$type" and "$values"
};
inline constexpr Writing WithNames{.Names = true};
inline constexpr Writing WithTypes{.Types = true};

// Writes compact JSON text from front to back.
class JsonWriter
{
public:
    explicit JsonWriter(Writing how = {}) : How(how) {}

    const Writing How;
    void Null();
    void Bool(bool value);
    void Whole(int64_t value);
    void BigWhole(uint64_t value);
    void Number(double value);
    void Number(float value);
    void Text(std::string_view value);
    void Value(const Json& value);

    void Begin(char bracket);  // '{' or '['; throws when nested too deeply, which is how a cycle shows
    void Name(std::string_view name);
    void End(char bracket);

    std::string Take() { return std::move(_text); }

private:
    void Next();  // the comma between values
    template <class N> void Print(N value);
    std::string _text;
    int _depth = 0;
    bool _isFirstValue = true;
};
