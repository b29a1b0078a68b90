#pragma once
#include "Engine/Scene/Transform.h"

// Turns the places of an object into pixels of the screen, counted from the lower left.
struct Placement
{
    Vector2 Right{1, 0}, Up{0, 1}, Place;                       // where one unit of x and of y lead, and the origin

    Vector2 operator()(Vector2 p) const { return Right * p.X + Up * p.Y + Place; }
    float Scale() const { return std::sqrt(std::abs(Right.X * Up.Y - Right.Y * Up.X)); }    // pixels a unit
    bool IsUpright() const { return Right.Y == 0 && Up.X == 0; }

    static Placement Of(const Transform& at) { return {{at.XX, at.YX}, {at.XY, at.YY}, at.Place}; }
};
