#include "Board/Rules/GridOrganizer.h"
#include "Board/Grid/GridData.h"
#include "Board/Level/LevelData.h"
#include "Board/Matching/GridAnalyzer.h"
#include "Board/Rules/PieceStateController.h"
#include "Engine/Base/Log.h"

namespace Core
{
namespace
{
constexpr int MostDrawsPerCell = 20;

void CreatePiece(GridData& grid, GridCellType type, int x, int y)
{
    if (type != GridCellType::None) grid.CreatePiece(type, x, y);
}

// A random piece for the cell that starts no match, or else the last one drawn.
void DrawNormalPiece(GridData& grid, GridAnalyzer& analyzer, Cell& cell)
{
    for (int draw = 1;; ++draw)
    {
        if (PieceData* discarded = cell.RemovePiece(PieceLayer::Middleground)) grid.Forget(*discarded);
        PieceData* piece = grid.CreatePieceForColumn(cell.Coord, false, false);
        if (!piece || draw == MostDrawsPerCell ||
            !analyzer.IsThereValidMatchAround(grid, *piece, cell.Top() != nullptr))
            return;
    }
}

void InstantiatePieces(const LevelData& level, GridData& grid, GridAnalyzer& analyzer)
{
    auto forEachCell = [&](auto&& fill) {
        for (int x = 0; x < level.Width; ++x)
            for (int y = 0; y < level.Height; ++y) fill(*level.GetCell({x, y}), *grid.GetCell(x, y));
    };
    forEachCell([&](const GridInitData& init, Cell& cell) {
        if (init.Middle != GridCellType::Normal && init.Middle != GridCellType::Empty)
            CreatePiece(grid, init.Middle, cell.Coord.X, cell.Coord.Y);
    });
    forEachCell([&](const GridInitData& init, Cell& cell) {
        if (init.IsNull() || init.Middle == GridCellType::DroppingCell) return;
        for (GridCellType type : {init.ParentBottom, init.ParentMiddle, init.ParentTop, init.Bottom, init.Top})
            CreatePiece(grid, type, cell.Coord.X, cell.Coord.Y);
        if (init.Middle == GridCellType::Normal) DrawNormalPiece(grid, analyzer, cell);
    });
}

void AssignParent(GridData& grid, PieceLayer layer, PieceData* parent, Vector2Int at)
{
    Cell* cell = grid.GetCell(at);
    PieceData* child = cell && parent ? cell->GetPiece(layer) : nullptr;
    if (child) child->SetRootPiece(*parent);
}

// Walks from Start to End in whichever direction that is; corners that disagree about it hold no children.
void ParentAssigner(GridData& grid, const NewPieceChildData& link, PieceData* parent)
{
    auto [start, end] = link.ChildrenCoord;
    if (link.ChildrenCoord == Rectangle{}) return;
    int step = IsItBeforeOther(start, end) ? 1 : -1;
    for (int x = start.X; step * x <= step * end.X; x += step)
        for (int y = start.Y; step * y <= step * end.Y; y += step) AssignParent(grid, link.ChildLayer, parent, {x, y});
}

void ParentFinder(const LevelData& level, GridData& grid)
{
    for (const NewPieceChildData& link : level.NewChildData)
    {
        Cell* cell = grid.GetCell(link.ParentIndex);
        PieceData* parent = cell ? cell->GetPiece(link.ParentId) : nullptr;
        if (link.Type == ChildType::Curtain)
        {
            if (!parent)
            {
                Log::Error("there is no parent at " + link.ParentIndex.ToString());
                continue;
            }
            parent->Health = parent->OriginalHealth = link.Health;
        }
        ParentAssigner(grid, link, parent);
        if (link.Type != ChildType::Irregular) continue;
        for (const RowBase& span : link.RowBaseChild)
            for (int x = span.StartColumn; x <= span.EndColumn; ++x)
                AssignParent(grid, link.ChildLayer, parent, {x, span.Row});
    }
}
}  // namespace

void GridOrganizer::GenerateGrid(const LevelData& level, GridData& grid, GridAnalyzer& analyzer)
{
    grid.ClearGrid();
    grid.CaculateSpace(false);
    InstantiatePieces(level, grid, analyzer);
    ParentFinder(level, grid);
    PieceStateController::SetPieceInitialState(level, grid);
    grid.CaculateSpace(true);
}
}  // namespace Core
