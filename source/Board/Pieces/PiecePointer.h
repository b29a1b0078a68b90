#pragma once
#include "Engine/Base/Vector2Int.h"
#include <limits>
#include <optional>

namespace Core
{
// Identity of a piece, or of one sweep of damage.
struct PieceInstanceId
{
    int Value = 0;

    static const PieceInstanceId None;  // no piece, no damager

    constexpr bool IsNone() const { return Value == std::numeric_limits<int>::max(); }
    constexpr bool operator==(const PieceInstanceId&) const = default;
    std::string ToString() const { return std::to_string(Value); }
    void Fields(auto& f) { f("Value", Value); }
};
inline constexpr PieceInstanceId PieceInstanceId::None{std::numeric_limits<int>::max()};

// Numbers pieces from 1, for board and view together. A game has one, a simulator one a thread.
class InstanceNumbers
{
public:
    PieceInstanceId New() { return {++Last}; }
    int Last = 0;
};

// How changes and rules refer to a piece: its number and where it stood, if that matters.
struct PiecePointer
{
    PieceInstanceId Id;
    std::optional<Vector2Int> Index;

    constexpr bool operator==(const PiecePointer&) const = default;
    std::string ToString() const
    {
        return "Id: " + Id.ToString() + ", Index: " + (Index ? Index->ToString() : std::string());
    }
    void Fields(auto& f) { f("Id", Id)("Index", Index); }
};

// Whether coord lies at or before other in both directions, and the two differ.
constexpr bool IsItBeforeOther(Vector2Int coord, Vector2Int other)
{
    return (coord.X < other.X && coord.Y <= other.Y) || (coord.X == other.X && coord.Y < other.Y);
}

// The direction of a step on the screen, in degrees: 0 right, 90 up, 180 left, 270 down.
constexpr float IceAngle(Vector2Int start, Vector2Int end)
{
    if (end.Y != start.Y) return end.Y > start.Y ? 270.f : 90.f;
    return end.X < start.X ? 180.f : 0.f;
}
}  // namespace Core

template <> struct std::hash<Core::PieceInstanceId>
{
    size_t operator()(Core::PieceInstanceId id) const noexcept { return size_t(unsigned(id.Value)); }
};
