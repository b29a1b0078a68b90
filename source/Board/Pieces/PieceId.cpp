#include "Board/Pieces/PieceId.h"

namespace Core
{
static_assert(int(PieceId::Cheese10) == 203 && int(GridCellType::Cheese10) == 188);
static_assert(int(GridCellType::Orange) == 52 && int(GridCellType::DroppingCell) == 165);

template <class To, class From> static auto SameNames()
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

PieceId ToPieceId(std::string_view name) { return ValueOf<PieceId>(name).value_or(PieceId::None); }

const NameTable& NamesOf(DamageType)
{
    using enum DamageType;
    static const NameTable names = NameTable::Flags(
        {{"Match", Match}, {"Booster", Booster}, {"NearMatch", NearMatch}, {"SpecificPieceMatch", SpecificPieceMatch},
            {"OnlyDamagerPiece", OnlyDamagerPiece}, {"PowerUp", PowerUp}, {"BackStab", BackStab}, {"None", None}});
    return names;
}

const NameTable& NamesOf(BoosterDamageType)
{
    using enum BoosterDamageType;
    static const NameTable names =
        NameTable::Flags({{"Vertical", Vertical}, {"Horizontal", Horizontal}, {"Radial", Radial}, {"Plus", Plus},
            {"Cross", Cross}, {"CrossThreeLine", CrossThreeLine}, {"TargetOrRandom", TargetOrRandom},
            {"WholeGrid", WholeGrid}, {"Disco", Disco}, {"LaunchChildBoosters", LaunchChildBoosters},
            {"LaunchChildOnTarget", LaunchChildOnTarget}, {"ForceDestroy", ForceDestroy}});
    return names;
}
}  // namespace Core
