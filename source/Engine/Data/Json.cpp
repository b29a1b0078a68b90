#include "Engine/Data/Json.h"
#include "Engine/Base/Utf8.h"
#include <algorithm>
#include <charconv>
#include <cmath>
#include <nlohmann/json.hpp>

namespace
{
const Json Nothing;

std::string PlaceIn(std::string_view text, size_t position)
{
    std::string_view before = text.substr(0, position);
    size_t line = 1 + std::count(before.begin(), before.end(), '\n');
    size_t start = before.rfind('\n') + 1;  // npos + 1 is 0
    return "line " + std::to_string(line) + ", column " + std::to_string(position - start + 1);
}

// Takes the parser's events and builds the value, within the limits.
class Builder : public nlohmann::json_sax<nlohmann::json>
{
public:
    explicit Builder(std::string_view text) : _text(text) {}

    Json Result;
    std::string Fault;

    bool null() override { return Put(nullptr); }
    bool boolean(bool value) override { return Put(value); }
    bool number_integer(number_integer_t value) override { return Put(value); }
    bool number_unsigned(number_unsigned_t value) override { return Put(value); }
    bool number_float(number_float_t value, const string_t&) override { return Put(value); }
    bool string(string_t& value) override { return Put(std::move(value)); }
    bool binary(binary_t&) override { return false; }
    bool start_object(size_t) override { return Open(Json::Object{}); }
    bool start_array(size_t) override { return Open(Json::List{}); }
    bool end_object() override { return Close(); }
    bool end_array() override { return Close(); }
    bool key(string_t& name) override
    {
        _name = std::move(name);
        return true;
    }
    bool parse_error(size_t position, const std::string&, const nlohmann::detail::exception& error) override
    {
        // The parser counts the character it has read, and one more past the end.
        size_t place = std::min(position ? position - 1 : 0, _text.size());
        const char* what = error.id == 406           ? "a number is too large"
                           : position > _text.size() ? "the text ends too early"
                                                     : "this is no JSON";
        Fault = PlaceIn(_text, place) + ": " + what;
        return false;
    }

private:
    Json* Place()
    {
        if (_open.empty()) return &Result;
        Json& outer = *_open.back();
        if (outer.IsList()) return &outer.Items().emplace_back();
        return &outer.Members().emplace_back(std::move(_name), Json()).Value;
    }
    bool Put(Json value)
    {
        if (++_count > Json::MaxValues) return Refuse("more than " + std::to_string(Json::MaxValues) + " values");
        *Place() = std::move(value);
        return true;
    }
    bool Open(Json value)
    {
        if (_open.size() == Json::MaxDepth) return Refuse("nested deeper than " + std::to_string(Json::MaxDepth));
        if (++_count > Json::MaxValues) return Refuse("more than " + std::to_string(Json::MaxValues) + " values");
        Json* place = Place();
        *place = std::move(value);
        _open.push_back(place);
        return true;
    }
    bool Close()
    {
        _open.pop_back();
        return true;
    }
    bool Refuse(std::string why)
    {
        Fault = std::move(why);
        return false;
    }

    std::string_view _text;
    std::vector<Json*> _open;  // an outer value gets no new items while an inner one is open
    std::string _name;
    size_t _count = 0;
};
}  // namespace

Json::Json() = default;
Json::Json(const char* text) : _value(std::string(text)) {}
Json::Json(std::string_view text) : _value(std::string(text)) {}
Json::Json(std::string text) : _value(std::move(text)) {}
Json::Json(List items) : _value(std::make_shared<List>(std::move(items))) {}
Json::Json(Object members) : _value(std::make_shared<Object>(std::move(members))) {}
Json::Json(Exactly, bool value) : _value(value) {}
Json::Json(Exactly, int64_t value) : _value(value) {}
Json::Json(Exactly, double value) : _value(value) {}
Json::Json(Exactly, uint64_t value)
{
    if (value <= uint64_t(INT64_MAX)) _value = int64_t(value);
    else _value = value;
}
Json::Json(const Json&) = default;
Json::Json(Json&&) noexcept = default;
Json::~Json() = default;

// The other may be a part of this, and would go with it.
Json& Json::operator=(Json&& other) noexcept
{
    auto value = std::move(other._value);
    _value = std::move(value);
    return *this;
}

Json& Json::operator=(const Json& other)
{
    if (!other.IsText()) return *this = Json(other);
    _value = other._value;  // uses the memory of an old text again
    return *this;
}

bool Json::operator==(const Json& other) const
{
    if (Type() != other.Type()) return false;
    switch (Type())
    {
    case Kind::Null: return true;
    case Kind::Bool: return AsBool() == other.AsBool();
    case Kind::Text: return AsText() == other.AsText();
    case Kind::List:
        return std::equal(Items().begin(), Items().end(), other.Items().begin(), other.Items().end(),
            [](const Json& a, const Json& b) { return a == b; });
    case Kind::Object:
        return std::equal(Members().begin(), Members().end(), other.Members().begin(), other.Members().end(),
            [](const Member& a, const Member& b) { return a.Name == b.Name && a.Value == b.Value; });
    default: return AsNumber() == other.AsNumber() && AsBigWhole() == other.AsBigWhole();
    }
}

Json Json::Parse(std::string_view text, std::string_view source)
{
    std::string fault;
    if (text.size() > MaxText)
        fault = "the text is too long: " + std::to_string(text.size()) + " bytes, at most " + std::to_string(MaxText);
    else
    {
        Builder builder(text);
        if (nlohmann::json::sax_parse(text.begin(), text.end(), &builder)) return std::move(builder.Result);
        fault = std::move(builder.Fault);
    }
    throw BadData(source.empty() ? fault : std::string(source) + ": " + fault);
}

std::string Json::Text() const
{
    JsonWriter writer;
    writer.Value(*this);
    return writer.Take();
}

bool Json::AsBool(bool otherwise) const
{
    const bool* value = std::get_if<bool>(&_value);
    return value ? *value : otherwise;
}

int64_t Json::AsWhole(int64_t otherwise) const
{
    if (auto* value = std::get_if<int64_t>(&_value)) return *value;
    auto* number = std::get_if<double>(&_value);
    bool fits = number && *number >= -0x1p63 && *number < 0x1p63 && *number == std::floor(*number);
    return fits ? int64_t(*number) : otherwise;
}

uint64_t Json::AsBigWhole(uint64_t otherwise) const
{
    if (auto* value = std::get_if<uint64_t>(&_value)) return *value;
    int64_t small = AsWhole(-1);
    return small >= 0 ? uint64_t(small) : otherwise;
}

double Json::AsNumber(double otherwise) const
{
    switch (Type())
    {
    case Kind::Whole: return double(std::get<int64_t>(_value));
    case Kind::BigWhole: return double(std::get<uint64_t>(_value));
    case Kind::Number: return std::get<double>(_value);
    default: return otherwise;
    }
}

const std::string& Json::AsText() const
{
    static const std::string none;
    auto* text = std::get_if<std::string>(&_value);
    return text ? *text : none;
}

// Empty when this is of another kind.
template <class T> const T& Json::Read() const
{
    static const T none;
    const auto* held = std::get_if<Shared<T>>(&_value);
    return held && *held ? **held : none;
}

template <class T> T& Json::Change()
{
    if (IsNull()) _value = Shared<T>();
    auto& held = std::get<Shared<T>>(_value);
    if (held.use_count() != 1) held = std::make_shared<T>(Read<T>());
    return *held;
}

const Json::List& Json::Items() const { return Read<List>(); }
const Json::Object& Json::Members() const { return Read<Object>(); }
Json::List& Json::Items() { return Change<List>(); }
Json::Object& Json::Members() { return Change<Object>(); }

const Json* Json::Find(std::string_view name) const
{
    const Object& members = Members();
    for (size_t i = members.size(); i-- > 0;)  // of two with one name the later counts
        if (members[i].Name == name) return &members[i].Value;
    return nullptr;
}

const Json& Json::operator[](std::string_view name) const
{
    const Json* found = Find(name);
    return found ? *found : Nothing;
}

Json& Json::operator[](std::string_view name)
{
    Object& members = Members();
    if (const Json* found = Find(name)) return const_cast<Json&>(*found);
    return members.emplace_back(std::string(name), Json()).Value;
}

void Json::Remove(std::string_view name)
{
    if (IsObject()) std::erase_if(Members(), [&](const Member& member) { return member.Name == name; });
}

void JsonWriter::Next()
{
    if (!_isFirstValue) _text += ',';
    _isFirstValue = false;
}

template <class N> void JsonWriter::Print(N value)
{
    char buffer[64];
    _text.append(buffer, std::to_chars(buffer, buffer + sizeof buffer, value).ptr);
}

void JsonWriter::Null()
{
    Next();
    _text += "null";
}

void JsonWriter::Bool(bool value)
{
    Next();
    _text += value ? "true" : "false";
}

void JsonWriter::Whole(int64_t value)
{
    Next();
    Print(value);
}

void JsonWriter::BigWhole(uint64_t value)
{
    Next();
    Print(value);
}

void JsonWriter::Number(double value)
{
    if (!std::isfinite(value)) return Text(std::isnan(value) ? "NaN" : value > 0 ? "Infinity" : "-Infinity");
    Next();
    size_t start = _text.size();
    Print(value);
    if (_text.find_first_of(".e", start) == std::string::npos) _text += ".0";  // read back as the same kind
}

void JsonWriter::Number(float value)
{
    if (!std::isfinite(value)) return Number(double(value));
    Next();
    size_t start = _text.size();
    Print(value);
    if (_text.find_first_of(".e", start) == std::string::npos) _text += ".0";
}

void JsonWriter::Text(std::string_view value)
{
    Next();
    _text += '"';
    size_t done = 0;
    for (size_t i = 0; i < value.size(); ++i)
    {
        unsigned char c = value[i];
        if (c >= 0x20 && c < 0x80 && c != '"' && c != '\\') continue;
        if (size_t length = c < 0x80 ? 0 : Utf8Length(value, i))
        {
            i += length - 1;
            continue;
        }
        _text.append(value, done, i - done);
        done = i + 1;
        switch (c)
        {
        case '"': _text += "\\\""; break;
        case '\\': _text += "\\\\"; break;
        case '\n': _text += "\\n"; break;
        case '\r': _text += "\\r"; break;
        case '\t': _text += "\\t"; break;
        case '\b': _text += "\\b"; break;
        case '\f': _text += "\\f"; break;
        default:
            if (c >= 0x80)  // a text that was cut inside a character must not make the document unreadable
            {
                _text += "\uFFFD";
                break;
            }
            _text += "\\u00";
            _text += "0123456789abcdef"[c >> 4];
            _text += "0123456789abcdef"[c & 15];
        }
    }
    _text.append(value, done);
    _text += '"';
}

void JsonWriter::Value(const Json& value)
{
    switch (value.Type())
    {
    case Json::Kind::Null: return Null();
    case Json::Kind::Bool: return Bool(value.AsBool());
    case Json::Kind::Whole: return Whole(value.AsWhole());
    case Json::Kind::BigWhole: return BigWhole(value.AsBigWhole());
    case Json::Kind::Number: return Number(value.AsNumber());
    case Json::Kind::Text: return Text(value.AsText());
    case Json::Kind::List:
        Begin('[');
        for (const Json& item : value.Items()) Value(item);
        return End(']');
    case Json::Kind::Object:
        Begin('{');
        for (const auto& [name, member] : value.Members())
        {
            Name(name);
            Value(member);
        }
        return End('}');
    }
}

void JsonWriter::Begin(char bracket)
{
    if (++_depth > 2 * Json::MaxDepth) throw BadData("nested too deeply to be written: is there a cycle?");
    Next();
    _text += bracket;
    _isFirstValue = true;
}

void JsonWriter::Name(std::string_view name)
{
    Text(name);
    _text += ':';
    _isFirstValue = true;
}

void JsonWriter::End(char bracket)
{
    --_depth;
    _text += bracket;
    _isFirstValue = false;
}
