#pragma once
#include "Engine/Base/Vector.h"

// Where an object stands in the world, its parents' places, turns and scales included.
struct Transform
{
    float XX = 1, XY = 0, YX = 0, YY = 1;  // x' = XX x + XY y, y' = YX x + YY y
    Vector3 Place;
    Vector3 Scale{1, 1, 1};
    float Rotation = 0;  // degrees about z

    // From a place inside to the world, and back.
    Vector3 Apply(Vector3 p) const
    {
        return {XX * p.X + XY * p.Y + Place.X, YX * p.X + YY * p.Y + Place.Y, Scale.Z * p.Z + Place.Z};
    }
    Vector3 Undo(Vector3 world) const
    {
        Vector3 p = world - Place;
        float area = XX * YY - XY * YX;
        if (area == 0) return p;  // scaled to nothing: any answer is as good
        return {(YY * p.X - XY * p.Y) / area, (XX * p.Y - YX * p.X) / area, Scale.Z != 0 ? p.Z / Scale.Z : p.Z};
    }
    bool IsMirrored() const { return XX * YY < XY * YX; }

    // The transform of a child with that local place, rotation and scale.
    Transform With(Vector3 place, float rotation, Vector3 scale) const
    {
        float c = 1, s = 0;
        if (rotation != 0)
        {
            float angle = Radians(rotation);
            c = std::cos(angle);
            s = std::sin(angle);
        }
        return {(XX * c + XY * s) * scale.X, (XY * c - XX * s) * scale.Y, (YX * c + YY * s) * scale.X,
            (YY * c - YX * s) * scale.Y, Apply(place), Scale * scale,
            IsMirrored() ? Rotation - rotation : Rotation + rotation};
    }
};
