#pragma once
#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <variant>

// Texts with places for values, the same in every locale: "{0}/{1}", "{0:00}:{1:00}", "{0:0.##}", "{0:N0}" (12 500).
// A double brace is a brace; a place without a value stays as it stands.
class FormatValue
{
public:
    template <std::signed_integral N> FormatValue(N value) : _value(int64_t(value)) {}
    template <std::unsigned_integral N> FormatValue(N value) : _value(uint64_t(value)) {}
    FormatValue(bool value) : _value(std::string_view(value ? "True" : "False")) {}
    FormatValue(double value) : _value(value) {}
    FormatValue(float value) : _value(value) {}
    FormatValue(std::string_view value) : _value(value) {}
    FormatValue(const std::string& value) : _value(std::string_view(value)) {}
    FormatValue(const char* value) : _value(std::string_view(value)) {}

    void Print(std::string& to, std::string_view format) const;

private:
    std::variant<int64_t, uint64_t, double, float, std::string_view> _value;
};

std::string FormatAll(std::string_view pattern, std::initializer_list<FormatValue> values);
template <class... Values> std::string Format(std::string_view pattern, const Values&... values)
{
    return FormatAll(pattern, {FormatValue(values)...});
}
