#pragma once
#include "Engine/Base/Vector.h"
#include <array>
#include <cmath>

// The bent way of something that flies from one point to another. Each part of the middle is a mean in which one end
// weighs curveFactor and the other 1: with bottomCurve it lies near the end sideways and near the start in height.
class CatmullRomCurve
{
public:
    static std::array<Vector3, 3> GetTwoPointCurve(Vector3 p1, Vector3 p2, bool bottomCurve, float curveFactor)
    {
        return {p1, GetMiddlePoint(p1, p2, bottomCurve, curveFactor), p2};
    }
    static Vector3 GetMiddlePoint(Vector3 p1, Vector3 p2, bool bottomCurve, float curveFactor)
    {
        if (!bottomCurve) std::swap(p1, p2);
        float sum = 1 + curveFactor;
        return {(p1.X + curveFactor * p2.X) / sum, (p2.Y + curveFactor * p1.Y) / sum, 0};
    }

    // With a middle that stands at a right angle to the way, curveFactor long, whichever side it bends to.
    static std::array<Vector3, 3> GetTwoPointCurveV2(Vector3 p1, Vector3 p2, bool bottomCurve, float curveFactor)
    {
        return {p1, GetMiddlePointV2(p1, p2, bottomCurve, curveFactor), p2};
    }
    static Vector3 GetMiddlePointV2(Vector3 p1, Vector3 p2, bool, float curveFactor)
    {
        const float x = p2.X - p1.X, y = p2.Y - p1.Y, scale = curveFactor / std::hypot(x, y);
        return {-y * scale, x * scale, 0};
    }
};
