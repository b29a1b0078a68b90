/*
 * Checks a level against the catalogue of pieces and throws BadData at the first fault, with the
 * level's name in front. Check goes through the cells first, noting in _taken what each piece
 * occupies, then through links, states, spawn lists and the number of moves. As _taken is never
 * emptied, a Checker is good for one Check; CheckLevel makes a new one for each call.
 */
#include "Board/Level/LevelCheck.h"
#include "Board/Level/LevelData.h"
#include "Board/Pieces/Catalogues.h"
#include "Engine/Data/Json.h"
#include <set>

namespace Core
{
namespace
{
class Checker
{
public:
    Checker(const LevelData& level, const ItemsDataCollection& items) : _level(level), _items(items) {}

    void Check()
    {
        for (int x = 0; x < _level.Width; ++x)
            for (int y = 0; y < _level.Height; ++y) CheckCell({x, y});
        CheckLinks();
        CheckStates();
        CheckSpawns();
        if (_level.GameType() == GamePlayType::MatchThree && _level.AuthoredMoveCount() < LevelData::MinMoves)
            Fail("MoveCount: a level has at least " + std::to_string(LevelData::MinMoves) + " moves");
    }

private:
    // Pairs each field of a cell with the only layer its piece may belong to. A field that is
    // missing here would go unchecked.
    static constexpr std::pair<GridCellType GridInitData::*, PieceLayer> Places[] = {
        {&GridInitData::Top, PieceLayer::Forground}, {&GridInitData::Middle, PieceLayer::Middleground},
        {&GridInitData::Bottom, PieceLayer::Background}, {&GridInitData::ParentBottom, PieceLayer::ParentBottom},
        {&GridInitData::ParentMiddle, PieceLayer::ParentMiddle}, {&GridInitData::ParentTop, PieceLayer::ParentTop}};

    // Being noreturn, it lets the code after a failed test rely on what was tested, such as a
    // pointer that is not null.
    [[noreturn]] void Fail(const std::string& what) const { throw BadData(_level.Name + ": " + what); }
    [[noreturn]] void Fail(Vector2Int cell, const std::string& what) const
    {
        Fail("cell " + cell.ToString() + ": " + what);
    }

    void CheckCell(Vector2Int at)
    {
        const GridInitData& init = *_level.GetCell(at);
        // A random piece has no template to look up, so its room is taken here and the loop below
        // skips it.
        if (init.Middle == GridCellType::Normal) Occupy(at, PieceLayer::Middleground, "a random piece");
        for (auto [place, layer] : Places)
        {
            const GridCellType type = init.*place;
            if (type == GridCellType::None || type == GridCellType::Normal || type == GridCellType::Empty) continue;
            PieceId id = ToPieceId(type);
            // Has to precede GetPieceData, whose answer is dereferenced at once.
            if (id == PieceId::None || !_items.Contains(id)) Fail(at, "there is no piece " + NameOf(type));
            const PieceTemplate& piece = *_items.GetPieceData(id);
            if (piece.Layer != layer)
                Fail(at, NameOf(id) + " belongs to the layer " + NameOf(piece.Layer) + ", not " + NameOf(layer));
            Occupy(at, piece.Layer, NameOf(id));
            // Such a piece takes only the cell it stands in; its Size is not looked at.
            if (piece.ShowChildren) continue;
            for (int x = 0; x < piece.Size.X; ++x)
                for (int y = 0; y < piece.Size.Y; ++y)
                {
                    // The piece's own cell is already taken, in the piece's own layer. The others
                    // count as Middleground: a piece of size 2 by 2 at (3, 4) also takes (3, 5),
                    // (4, 4) and (4, 5), so a random piece at (4, 4) finds no room.
                    if (x + y == 0) continue;
                    if (!_level.IsCoordValid(at + Vector2Int{x, y})) Fail(at, NameOf(id) + " reaches out of the board");
                    Occupy(at + Vector2Int{x, y}, PieceLayer::Middleground, NameOf(id));
                }
        }
    }

    // Two pieces may share a cell in different layers but not in the same one. The message names
    // the piece that comes second in the order of checking, which need not be the one that is
    // misplaced.
    void Occupy(Vector2Int at, PieceLayer layer, const std::string& piece)
    {
        if (layer != PieceLayer::Sky && !_taken.insert({at.X, at.Y, layer}).second)
            Fail(at, "no room for " + piece + " in layer " + NameOf(layer));
    }

    void CheckLinks() const
    {
        for (const NewPieceChildData& link : _level.NewChildData)
        {
            if (!_level.IsCoordValid(link.ParentIndex))
                Fail(link.ParentIndex, "the parent of a link is outside the board");
            // Only two opposite corners are tested, which is enough on a rectangular board. A
            // rectangle equal to the default one is passed over.
            auto [start, end] = link.ChildrenCoord;
            if (link.ChildrenCoord != Rectangle{})
                for (Vector2Int corner : {start, end})
                    if (!_level.IsCoordValid(corner))
                        Fail(corner, "the children of " + NameOf(link.ParentId) + " reach out of the board");
            // A span lies in one row, so its two ends stand for all cells between them.
            for (const RowBase& span : link.RowBaseChild)
                for (Vector2Int corner : {Vector2Int{span.StartColumn, span.Row}, Vector2Int{span.EndColumn, span.Row}})
                    if (!_level.IsCoordValid(corner))
                        Fail(corner, "the children of " + NameOf(link.ParentId) + " reach out of the board");
        }
    }

    void CheckStates() const
    {
        for (const LevelPieceStateData& state : _level.StateDatas)
        {
            const GridInitData* cell = _level.GetCell(state.Coordination);
            // The cell is null for a coordinate outside the board; that becomes None and ends in
            // the same message as a cell without a fitting piece. Only the middle piece of a cell
            // can be given a state.
            const PieceId id = cell ? ToPieceId(cell->Middle) : PieceId::None;
            const PieceTemplate* piece = _items.Contains(id) ? _items.GetPieceData(id) : nullptr;
            if (!piece || !piece->StateChanger)
                Fail(state.Coordination, "StateDatas: no piece with states stands here");
            // States count from 0: with a StateCount of 3, the states 0, 1 and 2 are accepted.
            if (state.StartingState < 0 || state.StartingState >= piece->StateChanger->StateCount)
                Fail(state.Coordination, NameOf(id) + " has no state " + std::to_string(state.StartingState));
        }
    }

    void CheckSpawns() const
    {
        const auto& columns = _level.ColumnSpawnablePieces;
        // The common list serves all columns; only when it is empty does each column need a list
        // of its own. There may be fewer lists than columns: with a width of 9 and seven filled
        // lists, column 7 is the first to fail.
        for (size_t x = 0; x < size_t(_level.Width); ++x)
            if (_level.SpawnablePieces.empty() && (x >= columns.size() || columns[x].empty()))
                Fail("column " + std::to_string(x) + " has nothing to spawn: SpawnablePieces is empty");
        if (_level.EndGamePieces.empty()) Fail("EndGamePieces is empty");

        CheckKinds(_level.SpawnablePieces, "SpawnablePieces");
        CheckKinds(_level.EndGamePieces, "EndGamePieces");
        // Empty lists pass here, as whether a column can do without one was settled above.
        for (const auto& column : columns) CheckKinds(column, "ColumnSpawnablePieces");
        for (const auto& column : _level.PredefinedPieceSpawn) CheckKinds(column, "PredefinedPieceSpawn");
    }

    void CheckKinds(const std::vector<PieceId>& kinds, const std::string& list) const
    {
        // The range is tested first, so that a number beyond the enum never reaches the catalogue.
        for (PieceId id : kinds)
            if (size_t(id) >= EnumLimit<PieceId> || !_items.Contains(id))
                Fail(list + ": there is no piece " + NameOf(id));
    }

    const LevelData& _level;
    const ItemsDataCollection& _items;
    std::set<std::tuple<int, int, PieceLayer>> _taken;
};
}  // namespace

// The Checker keeps only references to both arguments, which is enough because it is gone when the
// call ends.
void CheckLevel(const LevelData& level, const ItemsDataCollection& items) { Checker(level, items).Check(); }
}  // namespace Core
