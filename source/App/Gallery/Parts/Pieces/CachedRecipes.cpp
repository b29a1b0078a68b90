#include "App/Gallery/Parts/Pieces/CachedRecipes.h"
#include "Engine/Base/Log.h"
#include <algorithm>

namespace Core
{
Vector2Int CachedRecipes::GetOffset(const MatchingPieces& group)
{
    Vector2Int offset{std::numeric_limits<int>::max(), std::numeric_limits<int>::max()};
    for (const PieceData* piece : group.Pieces)
        offset = {std::min(offset.X, piece->Coord.X), std::min(offset.Y, piece->Coord.Y)};
    return offset;
}

Vector2Int CachedRecipes::GetOffset(const ShapeRecipe& recipe)
{
    Vector2Int offset;
    for (Vector2Int cell : recipe.Coordinates)
        if (cell.X <= offset.X && cell.Y <= offset.Y) offset = cell;
    return offset;
}

int CachedRecipes::GetShift(Vector2Int cell)
{
    return unsigned(cell.X) < MaxSize && unsigned(cell.Y) < MaxSize ? cell.X * MaxSize + cell.Y : -1;
}

std::optional<uint64_t> CachedRecipes::GetMask(const MatchingPieces& group, Vector2Int offset)
{
    uint64_t mask = 0;
    for (const PieceData* piece : group.Pieces)
    {
        const int shift = GetShift(piece->Coord - offset);
        if (shift < 0) return {};
        mask |= uint64_t(1) << shift;
    }
    return mask;
}

void CachedRecipes::AddData(const MatchingPieces& group, const DetectedShape* shape)
{
    const Vector2Int offset = GetOffset(group);
    const std::optional<uint64_t> mask = GetMask(group, offset);
    if (!mask)
        return Log::Error(
            "Failed to calculate mask for matching pieces. Matching pieces did not add to cached recipes");
    ShapeData data;
    if (shape)
    {
        data.DetectedShape = shape->ShapeType;
        for (const PieceData* piece : shape->Pieces) data.Coords.push_back(piece->Coord - offset);
    }
    _cache.try_emplace(*mask, std::move(data));
}

bool CachedRecipes::GetShapeForMatch(const MatchingPieces& group, std::optional<DetectedShape>& shape) const
{
    shape.reset();
    const Vector2Int offset = GetOffset(group);
    const std::optional<uint64_t> mask = GetMask(group, offset);
    const auto known = mask ? _cache.find(*mask) : _cache.end();
    if (known == _cache.end()) return false;
    if (known->second.DetectedShape == Shapes::None) return true;

    shape.emplace().ShapeType = known->second.DetectedShape;
    for (Vector2Int cell : known->second.Coords)
    {
        const auto piece = std::ranges::find(group.Pieces, cell + offset, &PieceData::Coord);
        if (piece == group.Pieces.end()) continue;
        shape->Pieces.push_back(*piece);
        if (*piece == group.SelectedPiece) shape->SelectedPiece = *piece;
    }
    return true;
}
}  // namespace Core
