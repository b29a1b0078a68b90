#pragma once
#include "Engine/Scene/Transform.h"

// Turns the places of an object into pixels of the screen, counted from the lower left.
struct Placement
{
    Vector2 Right{1, 0}, Up{0, 1}, Place;  // where one unit of x and of y lead, and the origin

    Vector2 operator()(Vector2 p) const { return Right * p.X + Up * p.Y + Place; }
    float Scale() const { return std::sqrt(std::abs(Area())); }  // pixels a unit
    bool IsUpright() const { return Right.Y == 0 && Up.X == 0; }

    static Placement Of(const Transform& at) { return {{at.XX, at.YX}, {at.XY, at.YY}, at.Place}; }
    Placement After(const Placement& first) const { return {Turn(first.Right), Turn(first.Up), (*this)(first.Place)}; }
    Vector2 Undo(Vector2 pixel) const
    {
        Vector2 p = pixel - Place;
        float area = Area();
        if (area == 0) return {};
        return {(Up.Y * p.X - Up.X * p.Y) / area, (Right.X * p.Y - Right.Y * p.X) / area};
    }
    Bounds Around(const Bounds& box) const  // the upright rectangle it takes
    {
        Vector2 a = (*this)(box.Min), b = (*this)({box.Max.X, box.Min.Y}), c = (*this)(box.Max),
                d = (*this)({box.Min.X, box.Max.Y});
        return Bounds{a, a}.With({b, b}).With({c, c}).With({d, d});
    }

private:
    float Area() const { return Right.X * Up.Y - Right.Y * Up.X; }
    Vector2 Turn(Vector2 way) const { return Right * way.X + Up * way.Y; }
};
