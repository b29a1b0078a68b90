#pragma once
#include <algorithm>
#include <optional>
#include <string>
#include <string_view>

// Red, green, blue and opacity, each from 0 to 1. Authored as "#rrggbb" or "#rrggbbaa".
struct Colour
{
    float R = 1, G = 1, B = 1, A = 1;

    constexpr Colour operator*(const Colour& o) const { return {R * o.R, G * o.G, B * o.B, A * o.A}; }
    constexpr bool operator==(const Colour&) const = default;
    constexpr Colour WithAlpha(float alpha) const { return {R, G, B, alpha}; }

    static constexpr std::optional<Colour> Parse(std::string_view text)
    {
        if (!text.empty() && text[0] == '#') text.remove_prefix(1);
        if (text.size() != 6 && text.size() != 8) return std::nullopt;
        int bytes[4] = {0, 0, 0, 255};
        for (size_t i = 0; i < text.size(); ++i)
        {
            char c = text[i];
            int digit = c >= '0' && c <= '9'   ? c - '0'
                        : c >= 'a' && c <= 'f' ? c - 'a' + 10
                        : c >= 'A' && c <= 'F' ? c - 'A' + 10
                                               : -1;
            if (digit < 0) return std::nullopt;
            bytes[i / 2] = i % 2 ? bytes[i / 2] * 16 + digit : digit;
        }
        return Colour{float(bytes[0]) / 255, float(bytes[1]) / 255, float(bytes[2]) / 255, float(bytes[3]) / 255};
    }
    std::string ToText() const
    {
        std::string text = "#";
        for (float part : {R, G, B, A})
        {
            int byte = int(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f);
            text += "0123456789abcdef"[byte / 16];
            text += "0123456789abcdef"[byte % 16];
        }
        if (text.ends_with("ff")) text.resize(7);
        return text;
    }
};

inline constexpr Colour White{1, 1, 1, 1};
inline constexpr Colour Black{0, 0, 0, 1};
inline constexpr Colour Clear{0, 0, 0, 0};

constexpr Colour Lerp(const Colour& from, const Colour& to, float t)
{
    return {from.R + (to.R - from.R) * t, from.G + (to.G - from.G) * t, from.B + (to.B - from.B) * t,
        from.A + (to.A - from.A) * t};
}
