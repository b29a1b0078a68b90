#include "Board/Grid/GridJson.h"
#include "Board/Rules/GridController.h"

namespace Core
{
namespace
{
template <class T> const T* IfAny(const std::optional<T>& value) { return value ? &*value : nullptr; }

struct BoosterJson
{
    const BoosterData& Data;
    bool CanLaunchInPlace, IsLaunched;
    int LaunchTimer;
    std::vector<BoosterJson> Children;

    BoosterJson(const BoosterData& data, bool canLaunchInPlace, bool isLaunched, int launchTimer)
        : Data(data), CanLaunchInPlace(canLaunchInPlace), IsLaunched(isLaunched), LaunchTimer(launchTimer)
    {
        // A booster's child boosters go off with their owner, which never stays on the board.
        for (const BoosterData& child : data.Children)
            Children.emplace_back(child, child.CanLaunchInPlace, child.IsLaunched, child.LaunchTimer);
    }
    void Fields(FieldList& f) const
    {
        f("Id", Data.Id)("DamageType", Data.DamageType)("Power", Data.Power)("AutoLaunch", Data.AutoLaunch);
        f("AutoLaunchTimer", Data.AutoLaunchTimer);
        f("CanLaunchInPlace", CanLaunchInPlace)("IsConverter", Data.IsConverter);
        f("ConversionPieces", Data.ConversionPieces)("IsLaunched", IsLaunched)("LaunchTimer", LaunchTimer);
        f("Children", Children.empty() ? nullptr : &Children);
    }
};

struct HealthJson
{
    const PieceData& Piece;

    void Fields(FieldList& f) const
    {
        const HealthData& rules = *Piece.HealthRules();
        f("Health", Piece.Health)("NeverDestroys", rules.NeverDestroys)("TargetPerDamage", rules.TargetPerDamage);
        f("DestroyOnGoalReached", rules.DestroyOnGoalReached)("OriginalHealth", Piece.OriginalHealth);
    }
};

struct PieceJson
{
    const PieceData& Piece;

    void Fields(FieldList& f) const
    {
        const PieceTemplate& kind = *Piece.Template;
        std::optional<PieceInstanceId> root;
        if (Piece.HasRoot()) root = Piece.RootPiece;
        std::optional<DamageData> damage = kind.Damage;
        if (damage)
        {
            damage->IsDeactivated = Piece.IsDeactivated;
            damage->DamageType = Piece.AcceptedDamage();
            damage->Damager = Piece.Damager;
        }
        std::optional<MoverData> mover = kind.Mover;
        if (mover) mover->IsMoved = Piece.IsMoved;
        std::optional<StateChangerData> state = kind.StateChanger;
        if (state) state->CurrentState = Piece.CurrentState;
        std::optional<BoosterJson> booster;
        if (kind.Booster) booster.emplace(*kind.Booster, Piece.CanLaunchInPlace, Piece.IsLaunched, Piece.LaunchTimer);
        std::optional<HealthJson> health;
        if (Piece.HasHealth) health.emplace(Piece);
        std::optional<std::vector<PieceInstanceId>> children;
        if (const auto& list = Piece.ChildrenPieces(); Piece.HasChildrenList)
            children.emplace(list.begin(), list.end());

        f("InstantiateOnDestroy", kind.InstantiateOnDestroy)("Id", Piece.Id)("_customTargetId", kind.CustomTargetId);
        f("BoosterTargetId", kind.BoosterTargetId)("Type", Piece.Type);
        f("Layer", Piece.Layer)("UniqueId", Piece.UniqueId);
        f("RootPiece", root)("Size", kind.Size)("Coord", Piece.Coord)("IsBlocker", bool(Piece.IsBlocker));
        f("IsMiddleBlocker", bool(Piece.IsMiddleBlocker));
        f("IsMovable", bool(Piece.IsMovable))("IsHittable", bool(Piece.IsHittable));
        f("DestroyAtBottom", kind.DestroyAtBottom)("AutoGenerateChild", kind.AutoGenerateChild)("DamageData", damage);
        f("MoverData", mover)("StateChangerData", state);
        f("StateChangable", Piece.StateChangable())("BoosterData", IfAny(booster));
        f("HealthData", IfAny(health))("ChildrenPieces", children)("ShowChildren", kind.ShowChildren);
        f("DeActiveAfterReachedGoal", kind.DeActiveAfterReachedGoal);
        f("Pointer", Piece.Pointer())("X", Piece.Coord.X)("Y", Piece.Coord.Y);
        f("HasHealth", bool(Piece.HasHealth));
        f("HasInitOnDestroy", kind.InstantiateOnDestroy.has_value())("TargetId", Piece.TargetId());
    }
};

struct CellJson
{
    const Cell& Place;

    void Fields(FieldList& f) const
    {
        std::vector<PieceJson> sky;
        for (const PieceData* piece : Place.Sky()) sky.push_back({*piece});
        auto write = [&](const char* name, const PieceData* piece) {
            std::optional<PieceJson> json;
            if (piece) json.emplace(PieceJson{*piece});
            f(name, IfAny(json));
        };
        write("_bottom", Place.Bottom());
        write("_middle", Place.Middle());
        write("_top", Place.Top());
        f("SkyPieces", std::as_const(sky))("IsDropper", Place.IsDropper);
        f("Coord", Place.Coord)("IsNull", Place.IsNull());
        write("Bottom", Place.Bottom());
        write("Middle", Place.Middle());
        write("Top", Place.Top());
        f("Sky", std::as_const(sky));
        write("ParentBottom", Place.ParentBottom());
        write("ParentMiddle", Place.ParentMiddle());
        write("ParentTop", Place.ParentTop());
    }
};
}  // namespace

void GridResult::Fields(FieldList& f) const { f("FinalGrid", FinalGrid ? &FinalGrid->Grid() : nullptr); }

// Puts a written board together again.
class GridReader
{
public:
    GridReader(GridCells& grid, Reading& reading) : _grid(grid), _reading(reading) {}

    void Read(const Json& json)
    {
        const Json::List& columns = json["Cells"].Items();
        std::vector<int> fixed;
        std::vector<RandomState> states;
        FieldRules<std::vector<int>>::Read(fixed, json["FixedColumnsIndices"], _reading, Replace);
        FieldRules<std::vector<RandomState>>::Read(states, json["RandomStates"], _reading, Replace);
        size_t height = columns.empty() ? 0 : columns[0].Items().size();
        for (const Json& column : columns)
            if (column.Items().size() != height) _reading.Fail("columns of different heights");
        if (fixed.size() != columns.size() || states.size() != columns.size())
            _reading.Fail("not every column has its state");
        for (const RandomState& state : states)
            if (state[56] < 0 || state[56] > 55 || state[57] < 0 || state[57] > 55)
                _reading.Fail("this is no state of a generator");

        _grid._pieces.Clear();
        _grid._cells.clear();
        _grid._cells.reserve(columns.size() * height);
        _grid.Width = int(columns.size());
        _grid.Height = int(height);
        _grid.WeightState = NewPieceData::NoWeightState;
        _grid._fixedColumnsIndices = std::move(fixed);
        _grid._randomStatesPerColumn = std::move(states);
        for (int x = 0; x < _grid.Width; ++x)
            for (int y = 0; y < _grid.Height; ++y) ReadCell(columns[size_t(x)].Items()[size_t(y)], {x, y});
    }

private:
    void ReadCell(const Json& json, Vector2Int coord)
    {
        Cell& cell = _grid._cells.emplace_back(coord, json["IsNull"].AsBool(), false, _grid._pieces.Memory());
        cell.IsDropper = json["IsDropper"].AsBool();
        for (const Json& piece : json["SkyPieces"].Items()) ReadPiece(piece, cell, PieceLayer::Sky);
        for (auto [name, layer] : {std::pair{"_top", PieceLayer::Forground}, {"_middle", PieceLayer::Middleground},
                 {"_bottom", PieceLayer::Background}, {"ParentBottom", PieceLayer::ParentBottom},
                 {"ParentMiddle", PieceLayer::ParentMiddle}, {"ParentTop", PieceLayer::ParentTop}})
            if (const Json& piece = json[name]; !piece.IsNull()) ReadPiece(piece, cell, layer);
    }

    void ReadPiece(const Json& json, Cell& cell, PieceLayer layer)
    {
        auto kind = std::make_shared<PieceTemplate>();
        FieldRules<PieceTemplate>::Read(*kind, json, _reading, {});
        PieceData& piece = _grid._pieces.New(*kind);
        _grid._readKinds.push_back(std::move(kind));
        piece.UniqueId = {int(json["UniqueId"]["Value"].AsWhole())};
        if (const Json& root = json["RootPiece"]; !root.IsNull()) piece.RootPiece = {int(root["Value"].AsWhole())};
        piece.IsDeactivated = json["DamageData"]["IsDeactivated"].AsBool();
        for (const Json& child : json["ChildrenPieces"].Items()) piece.AddChild({int(child["Value"].AsWhole())});
        cell.AddPiece(piece, layer);
        _grid._pieces.Enter(piece);
    }

    GridCells& _grid;
    Reading& _reading;
};
}  // namespace Core

using namespace Core;

void FieldRules<GridCells>::Read(GridCells& to, const Json& json, Reading& reading, FieldRule)
{
    if (!json.IsNull()) GridReader(to, reading).Read(json);
}

void FieldRules<GridCells>::Write(const GridCells& grid, JsonWriter& writer, FieldRule)
{
    std::vector<std::vector<CellJson>> cells(size_t(grid.Width));
    for (const Cell& cell : grid.GetCells()) cells[size_t(cell.Coord.X)].push_back({cell});
    FieldDetail::BeginRecord(writer, typeid(grid));
    FieldList fields(writer);
    fields("Cells", std::as_const(cells))("FixedColumnsIndices", grid.FixedColumnsIndices());
    fields("RandomStates", grid.RandomStates());
    writer.End('}');
}
