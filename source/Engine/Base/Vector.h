#pragma once
#include <algorithm>
#include <cmath>

constexpr float Radians(float degrees) { return degrees * 0.017453292519943295f; }

// World units or pixels; y grows upwards. Equal means nearer than a hundred-thousandth.
struct Vector2
{
    float X = 0, Y = 0;

    constexpr Vector2 operator+(Vector2 o) const { return {X + o.X, Y + o.Y}; }
    constexpr Vector2 operator-(Vector2 o) const { return {X - o.X, Y - o.Y}; }
    constexpr Vector2 operator-() const { return {-X, -Y}; }
    constexpr Vector2 operator*(float by) const { return {X * by, Y * by}; }
    constexpr Vector2 operator*(Vector2 o) const { return {X * o.X, Y * o.Y}; }
    constexpr Vector2 operator/(float by) const { return {X / by, Y / by}; }
    constexpr Vector2& operator+=(Vector2 o) { return *this = *this + o; }
    constexpr Vector2& operator-=(Vector2 o) { return *this = *this - o; }
    constexpr Vector2& operator*=(float by) { return *this = *this * by; }
    constexpr bool operator==(Vector2 o) const { return (*this - o).SquaredLength() < 1e-10f; }

    constexpr float SquaredLength() const { return X * X + Y * Y; }
    float Length() const { return std::sqrt(SquaredLength()); }
    Vector2 Normalised() const
    {
        float length = Length();
        return length > 1e-5f ? *this / length : Vector2{};
    }

    void Fields(auto& f) { f("x", X)("y", Y); }
};

// Smaller z is nearer.
struct Vector3
{
    float X = 0, Y = 0, Z = 0;

    constexpr Vector3() = default;
    constexpr Vector3(float x, float y, float z = 0) : X(x), Y(y), Z(z) {}
    constexpr Vector3(Vector2 o, float z = 0) : X(o.X), Y(o.Y), Z(z) {}
    constexpr operator Vector2() const { return {X, Y}; }

    constexpr Vector3 operator+(Vector3 o) const { return {X + o.X, Y + o.Y, Z + o.Z}; }
    constexpr Vector3 operator-(Vector3 o) const { return {X - o.X, Y - o.Y, Z - o.Z}; }
    constexpr Vector3 operator-() const { return {-X, -Y, -Z}; }
    constexpr Vector3 operator*(float by) const { return {X * by, Y * by, Z * by}; }
    constexpr Vector3 operator*(Vector3 o) const { return {X * o.X, Y * o.Y, Z * o.Z}; }
    constexpr Vector3 operator/(float by) const { return {X / by, Y / by, Z / by}; }
    constexpr Vector3& operator+=(Vector3 o) { return *this = *this + o; }
    constexpr Vector3& operator-=(Vector3 o) { return *this = *this - o; }
    constexpr Vector3& operator*=(float by) { return *this = *this * by; }
    constexpr bool operator==(Vector3 o) const { return (*this - o).SquaredLength() < 1e-10f; }

    constexpr float SquaredLength() const { return X * X + Y * Y + Z * Z; }
    float Length() const { return std::sqrt(SquaredLength()); }
    Vector3 Normalised() const
    {
        float length = Length();
        return length > 1e-5f ? *this / length : Vector3{};
    }

    void Fields(auto& f) { f("x", X)("y", Y)("z", Z); }
};

constexpr Vector2 Lerp(Vector2 from, Vector2 to, float t) { return from + (to - from) * t; }
constexpr Vector3 Lerp(Vector3 from, Vector3 to, float t) { return from + (to - from) * t; }

// An upright rectangle.
struct Bounds
{
    Vector2 Min, Max;

    constexpr Vector2 Size() const { return Max - Min; }
    constexpr Vector2 Centre() const { return (Min + Max) * 0.5f; }
    constexpr bool IsEmpty() const { return Max.X <= Min.X || Max.Y <= Min.Y; }
    constexpr bool Contains(Vector2 p) const { return p.X >= Min.X && p.X < Max.X && p.Y >= Min.Y && p.Y < Max.Y; }
    constexpr bool Touches(const Bounds& o) const
    {
        return Min.X < o.Max.X && o.Min.X < Max.X && Min.Y < o.Max.Y && o.Min.Y < Max.Y;
    }
    constexpr bool operator==(const Bounds&) const = default;

    static constexpr Bounds Around(Vector2 centre, Vector2 size)
    {
        return {centre - size * 0.5f, centre + size * 0.5f};
    }
    constexpr Bounds Common(const Bounds& o) const
    {
        return {
            {std::max(Min.X, o.Min.X), std::max(Min.Y, o.Min.Y)}, {std::min(Max.X, o.Max.X), std::min(Max.Y, o.Max.Y)}};
    }
    constexpr Bounds With(const Bounds& o) const
    {
        return {
            {std::min(Min.X, o.Min.X), std::min(Min.Y, o.Min.Y)}, {std::max(Max.X, o.Max.X), std::max(Max.Y, o.Max.Y)}};
    }
};
