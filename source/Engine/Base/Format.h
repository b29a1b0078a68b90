#pragma once
#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>

// One value to be put into a text. Enumerations with a name table show their names, other types their ToText().
class FormatValue
{
public:
    template <std::same_as<bool> T> FormatValue(T value) : _text(value ? "true" : "false") {}
    FormatValue(const char* text) : _text(text ? text : "") {}
    FormatValue(std::string_view text) : _text(text) {}
    FormatValue(const std::string& text) : _text(text) {}
    FormatValue(float value) : _kind(Kind::Float), _real(value) {}
    FormatValue(double value) : _kind(Kind::Real), _real(value) {}
    template <std::integral T> requires(!std::same_as<T, bool>)
    FormatValue(T value) : _kind(std::is_signed_v<T> ? Kind::Whole : Kind::Unsigned), _whole(int64_t(value)) {}
    template <class T> requires std::is_enum_v<T> FormatValue(T value)
    {
        if constexpr (requires { NamesOf(value).NameOf(int64_t(value)); }) _text = _own = NamesOf(value).NameOf(int64_t(value));
        else _kind = Kind::Whole, _whole = int64_t(value);
    }
    template <class T> requires requires(const T& t) { { t.ToText() } -> std::convertible_to<std::string>; }
    FormatValue(const T& value) : _own(value.ToText()) { _text = _own; }
    FormatValue(const FormatValue&) = delete;

    // Style: "" as it is, "00" at least two digits, "0.##" at most two decimals, "N0" in groups of three.
    void AppendTo(std::string& text, std::string_view style) const;

private:
    enum class Kind : uint8_t { Text, Whole, Unsigned, Real, Float } _kind = Kind::Text;
    union { int64_t _whole = 0; double _real; };
    std::string _own;
    std::string_view _text;
};

std::string FormatAll(std::string_view pattern, std::initializer_list<FormatValue> values);

// Format("{0}/{1}", done, all). The same in every locale. A place without a value stays as it is written.
template <class... Values>
std::string Format(std::string_view pattern, const Values&... values)
{
    return FormatAll(pattern, {FormatValue(values)...});
}
