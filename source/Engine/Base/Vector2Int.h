#pragma once
#include <compare>
#include <cstddef>
#include <functional>
#include <string>

// A place or step on a board: column and row, row 0 at the top.
struct Vector2Int
{
    int X = 0, Y = 0;

    constexpr Vector2Int operator+(Vector2Int o) const { return {X + o.X, Y + o.Y}; }
    constexpr Vector2Int operator-(Vector2Int o) const { return {X - o.X, Y - o.Y}; }
    constexpr bool operator==(const Vector2Int&) const = default;

    std::string ToString() const { return "(" + std::to_string(X) + ", " + std::to_string(Y) + ")"; }
    void Fields(auto& f) { f("x", X)("y", Y); }
};

template <> struct std::hash<Vector2Int>
{
    size_t operator()(Vector2Int v) const noexcept { return size_t(unsigned(v.X)) << 32 | unsigned(v.Y); }
};
