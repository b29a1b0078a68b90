#include "Gameplay/Core/PieceId.h"

namespace Core
{
static_assert(int(PieceId::Cheese10) == 203 && int(GridCellType::Cheese10) == 188);
static_assert(int(GridCellType::Orange) == 52 && int(GridCellType::DroppingCell) == 165);

template <class To, class From>
static constexpr auto SameNames()
{
    std::array<To, EnumLimit<From>> same{};
    for (size_t i = 0; i < same.size(); ++i)
        for (size_t k = 0; k < EnumNames<To>.size(); ++k)
            if (!EnumNames<From>[i].empty() && EnumNames<From>[i] == EnumNames<To>[k]) same[i] = To(k);
    return same;
}

GridCellType ToGridCellType(PieceId id)
{
    static const auto types = SameNames<GridCellType, PieceId>();
    return size_t(id) < types.size() ? types[size_t(id)] : GridCellType::None;
}

PieceId ToPieceId(GridCellType type)
{
    static const auto kinds = SameNames<PieceId, GridCellType>();
    return size_t(type) < kinds.size() ? kinds[size_t(type)] : PieceId::None;
}

PieceId ToPieceId(std::string_view name) { return ParseEnum<PieceId>(name).value_or(PieceId::None); }
}  // namespace Core
