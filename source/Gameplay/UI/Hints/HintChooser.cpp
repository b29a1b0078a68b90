#include "Gameplay/UI/Hints/HintChooser.h"
#include <algorithm>

using Core::HintCoordinate;

static bool IsAmong(const auto& list, const auto& value) { return std::ranges::find(list, value) != list.end(); }

HintChooser::HintChooser(const Core::ItemsData& itemsData, KindAt kindAt, int seed)
    : _itemsData(itemsData), _kindAt(std::move(kindAt)), _random(seed)
{
    for (const Core::ShapeRecipe& recipe : itemsData.ShapeRecipes)
        if (!IsAmong(_sortedShapes, recipe.Type)) _sortedShapes.push_back(recipe.Type);
}

int HintChooser::GetShapeIndex(Core::Shapes shape) const
{
    const auto found = std::ranges::find(_sortedShapes, shape);
    return found == _sortedShapes.end() ? -1 : int(found - _sortedShapes.begin());
}

Vector2Int HintChooser::FindHintMoveIndex(const HintCoordinate& hint)
{
    for (Vector2Int step : {Vector2Int{1, 0}, {-1, 0}, {0, 1}, {0, -1}})
        if (IsAmong(hint.Coordinates, hint.PieceToMove + step)) return hint.PieceToMove + step;
    return hint.PieceToMove;
}

bool HintChooser::IsContainAll(const HintCoordinate& other, const HintCoordinate& hint) const
{
    const Core::PieceId kind = _kindAt(hint.PieceToMove);
    return std::ranges::all_of(
        hint.Coordinates, [&](Vector2Int cell) { return _kindAt(cell) != kind || IsAmong(other.Coordinates, cell); });
}

void HintChooser::Prune(Hints& hints) const
{
    for (size_t i = hints.size(); i-- > 0;)
    {
        const HintCoordinate& hint = hints[i];
        auto isAsGood = [&](const HintCoordinate& other) {
            if (&other == &hint) return false;
            const bool isSameSwap =
                other.PieceToMove == hint.PieceToMove && FindHintMoveIndex(other) == FindHintMoveIndex(hint);
            return IsContainAll(other, hint) ||
                   (isSameSwap && GetShapeIndex(hint.ShapeType) >= GetShapeIndex(other.ShapeType));
        };
        if (std::ranges::any_of(hints, isAsGood)) hints.erase(hints.begin() + ptrdiff_t(i));
    }
}

int HintChooser::GetHintValue(const HintCoordinate& hint) const
{
    auto valueOr = [](const auto& values, auto key, int otherwise) {
        const auto found = values.find(key);
        return found == values.end() ? otherwise : found->second;
    };
    if (hint.Type == Core::HintType::CombineBooster) return valueOr(_itemsData.BoosterCombinationValue, hint.Result, 0);
    return valueOr(_itemsData.BoosterCreationValue, hint.ShapeType, GetShapeIndex(hint.ShapeType));
}

HintCoordinate HintChooser::GetBestHint(Hints& hints)
{
    constexpr int FurtherDraws = 10;
    auto value = [this](const HintCoordinate& hint) { return GetHintValue(hint); };
    const int best = value(*std::ranges::min_element(hints, {}, value));
    const int equals = int(std::ranges::count(hints, best, value));

    int drawn = _random.Next(0, equals);
    for (int i = 0; i < FurtherDraws && drawn == _lastRandom; ++i) drawn = _random.Next(0, equals);
    _lastRandom = drawn;

    const auto chosen =
        std::ranges::find_if(hints, [&](const HintCoordinate& hint) { return value(hint) == best && drawn-- == 0; });
    HintCoordinate hint = std::move(*chosen);
    hints.erase(chosen);
    return hint;
}

HintCoordinate HintChooser::GetBestHint(Hints& hints, const std::vector<Core::PieceId>& preferred)
{
    HintCoordinate best = GetBestHint(hints);
    std::erase_if(hints, [&](const HintCoordinate& hint) { return !IsAmong(preferred, _kindAt(hint.PieceToMove)); });
    return hints.empty() ? best : GetBestHint(hints);
}
