#pragma once
#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>

// Texts with places for values, the same in every locale: "{0}/{1}", "{0:00}:{1:00}", "{0:0.##}", "{0:N0}" (12 500).
// A double brace is a brace; a place without a value stays as it stands. Enumerations with a name table show their
// names, other types what their ToText() says.
class FormatValue
{
public:
    template <std::signed_integral N> FormatValue(N value) : _value(int64_t(value)) {}
    template <std::unsigned_integral N>
        requires(!std::same_as<N, bool>)
    FormatValue(N value) : _value(uint64_t(value))
    {}
    template <std::same_as<bool> B> FormatValue(B value) : _value(std::string_view(value ? "True" : "False")) {}
    FormatValue(double value) : _value(value) {}
    FormatValue(float value) : _value(value) {}
    FormatValue(std::string_view value) : _value(value) {}
    FormatValue(const std::string& value) : _value(std::string_view(value)) {}
    FormatValue(const char* value) : _value(std::string_view(value ? value : "")) {}
    template <class E>
        requires std::is_enum_v<E>
    FormatValue(E value) : _value(int64_t(value))
    {
        if constexpr (requires { NamesOf(value).NameOf(int64_t(value)); })
            _value = std::string_view(_own = NamesOf(value).NameOf(int64_t(value)));
    }
    template <class T>
        requires requires(const T& t) {
            {
                t.ToText()
            } -> std::convertible_to<std::string>;
        }
    FormatValue(const T& value) : _own(value.ToText())
    {
        _value = std::string_view(_own);
    }
    FormatValue(const FormatValue&) = delete;

    void Print(std::string& to, std::string_view format) const;

private:
    std::string _own;  // when the text was made for this
    std::variant<int64_t, uint64_t, double, float, std::string_view> _value;
};

std::string FormatAll(std::string_view pattern, std::initializer_list<FormatValue> values);
template <class... Values> std::string Format(std::string_view pattern, const Values&... values)
{
    return FormatAll(pattern, {FormatValue(values)...});
}
