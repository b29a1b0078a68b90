#include "Gameplay/Visual/MatchThreeGridView.h"
#include "Board/Level/LevelData.h"
#include "Board/Pieces/StartBoosters.h"
#include "Engine/Base/Log.h"
#include "Engine/Scene/SceneTree.h"
#include "Gameplay/Pieces/Animation/PieceAnimationController.h"
#include "Gameplay/Pieces/Health/PieceStateChanger.h"
#include "Gameplay/Visual/GridViewExtensions.h"

using namespace Core;

void MatchThreeGridView::Created()
{
    GridView::Created();
    _beforeMove->Subscribe(Life(), [this](const BeforeMovePlay& move) { OnMovePlayed(move); });
    _afterMove->Subscribe(Life(), [this](const AfterMovePlay& move) { AfterMovePlayed(move).Forget(); });
    _needed->Subscribe(Life(), [this](const NeedGridView&) { _gridViewLoadedPub->Publish({*this}); });
    _gridViewLoadedPub->Publish({*this});
}

void MatchThreeGridView::Fields(FieldList& f)
{
    GridView::Fields(f);
    f.FIELDS(_seabirdAnimDuration);
}

Vector3 MatchThreeGridView::GetWorldPosition(Vector2Int index, PieceLayer layer) const
{
    if (!Exists() || GetCells().empty()) return {};
    Vector3 place = Owner().Position();
    return {place.X - float(Width()) * 0.5f + _cellSize * float(index.X),
        place.Y + float(Height()) * 0.5f - _cellSize * float(index.Y), -float(layer)};
}

// ---- start boosters ----

Task<> MatchThreeGridView::GenerateBoosters(std::vector<std::string> boosters, std::vector<std::string> seabirdBoosters)
{
    if (!boosters.empty()) co_await GetBoosterAtStart(ConvertBoosters(boosters, _services->Random), false);
    if (seabirdBoosters.empty()) co_return;
    std::vector<PieceId> gifts = ConvertBoosters(seabirdBoosters, _services->Random);
    _playSeabirdAnimPub->Publish({int(gifts.size()) - 1});
    co_await Delay(_seabirdAnimDuration, Life());
    co_await GetBoosterAtStart(gifts, true);
}

// On some levels they come with the second move:
// after the first one has been played, before the player can make another.
void MatchThreeGridView::OnMovePlayed(const BeforeMovePlay& move)
{
    const Core::LevelData& level = _services->LevelData;
    if (_firstBeforeHit || !level.BoosterOnSecondMove || level.MoveCount() != move.MoveCount() + 1) return;
    _firstBeforeHit = true;
    _startBoostersBlock.emplace(_services->LoadingPanel, Life());
}

Task<> MatchThreeGridView::AfterMovePlayed(AfterMovePlay move)
{
    const Core::LevelData& level = _services->LevelData;
    if (_firstAfterHit || !level.BoosterOnSecondMove || level.MoveCount() != move.RemainingMove() + 1) co_return;
    _firstAfterHit = true;
    const TouchBlock untilPlaced(_services->LoadingPanel);
    _startBoostersBlock.reset();
    if (IsGameEnded()) co_return;  // the move has won, and its fireworks were worked out without them
    co_await GenerateBoosters(_services->CurrentLevel.Boosters, _services->CurrentLevel.SeabirdBoosters);
    _boostersCreated = true;
}

// ---- the board ----

GridCopy MatchThreeGridView::GenerateGridData() { return _services->GridController.GenerateGrid(); }

Task<> MatchThreeGridView::GenerateGrid(GridCopy grid, bool isReplay)
{
    if (std::exchange(_isInitializing, true)) co_return;
    const GridCells& cells = grid->Grid();
    if (!isReplay)
    {
        MakeCells(cells.Width, cells.Height);
        for (const auto& cell : GetCells()) cell->SetFromData(*cells.GetCell(cell->Coord));
        GenerateBackgrounds();
        GenerateBorders();
    }
    EmptyCells();
    CreatePieces(cells);
    for (const NewPieceChildData& link : _services->LevelData.NewChildData) LinkChildren(link, cells);
    for (const LevelPieceStateData& state : _services->LevelData.StateDatas)
    {
        CellView* cell = GetCell(state.Coordination);
        PieceView* view = cell ? cell->GetPieceViewByLayer(state.Layer) : nullptr;
        const PieceData* piece = cell ? cells.GetCell(state.Coordination)->GetPiece(state.Layer) : nullptr;
        if (view && piece && view->StateChanger()) view->StateChanger()->ChangeState(piece->CurrentState);
        else Log::Error("No piece at {0} has states", state.Coordination.ToString());
    }

    co_await Delay(0.5, Life());
    for (const auto& cell : GetCells())
        if (PieceViewHandle middle = cell->Middle(); middle && middle->AnimationController())
            middle->AnimationController()->Play(PieceAnimation::Start).Forget();
}

void MatchThreeGridView::CreatePieces(const GridCells& cells)
{
    for (const Cell& cell : cells.GetCells())
    {
        if (cell.IsNull()) continue;
        for (PieceLayer layer : {PieceLayer::ParentBottom, PieceLayer::ParentMiddle, PieceLayer::ParentTop,
                 PieceLayer::Background, PieceLayer::Forground, PieceLayer::Middleground})
        {
            const PieceData* piece = cell.GetPiece(layer);
            if (!piece || piece->Id == PieceId::None || !CellView::IsShown(*piece, cells)) continue;
            PieceViewHandle view = CreatePiece(piece->Id, cell.Coord, piece->UniqueId, layer);
            view->SetHealthFrom(*piece);
        }
    }
}

void MatchThreeGridView::LinkChildren(const NewPieceChildData& link, const GridCells& cells)
{
    CellView* cell = GetCell(link.ParentIndex);
    const PieceData* data =
        cell ? cells.GetCell(link.ParentIndex)->GetPiece(link.ParentId) : nullptr;  // found like in the model
    PieceView* parent = data ? cell->GetPieceViewByLayer(data->Layer) : nullptr;
    if (!parent || !data)  // the others are linked all the same
    {
        Log::Error("{0} at {1}", data ? "parentPieceView is null" : "curtainParentPieceData is null",
            link.ParentIndex.ToString());
        return;
    }
    parent->SetHealthFrom(*data);

    // From Start to End in whichever direction that is; corners that disagree about it hold no children.
    if (auto [start, end] = link.ChildrenCoord; link.ChildrenCoord != Rectangle{})
    {
        int step = IsItBeforeOther(start, end) ? 1 : -1;
        for (int x = start.X; step * x <= step * end.X; x += step)
            for (int y = start.Y; step * y <= step * end.Y; y += step) Link(*parent, {x, y}, link, cells);
    }
    if (link.Type != ChildType::Irregular) return;
    for (const RowBase& span : link.RowBaseChild)
        for (int x = span.StartColumn; x <= span.EndColumn; ++x) Link(*parent, {x, span.Row}, link, cells);
}

// A part may have gone while the starting board settled: what lies in its place is nobody's.
void MatchThreeGridView::Link(PieceView& parent, Vector2Int at, const NewPieceChildData& link, const GridCells& cells)
{
    const Cell* cell = cells.GetCell(at);
    const PieceData* piece = cell ? cell->GetPiece(link.ChildLayer) : nullptr;
    PieceView* child = piece ? GetCell(at)->GetPieceViewByLayer(link.ChildLayer) : nullptr;
    if (child && piece->RootPiece == parent.UniqueId)
    {
        child->Root = parent;
        parent.VisualChildrens.push_back(*child);
    }
    else if (link.Type == ChildType::Irregular)
        Log::Error("No piece at {0} to join with {1}", at.ToString(), parent.ToString());
}

// ---- what lies under and around the pieces ----

static void Put(
    const ::ItemsCollection::Found& from, SceneObject& parent, Vector3 place, CellView* background = nullptr)
{
    if (!from) return;
    SceneObject& object = from->Copy(parent.In(), parent);
    object.SetPosition({place.X, place.Y, place.Z - 1});
    if (background) background->Background = object;
}

void MatchThreeGridView::GenerateBackgrounds()
{
    SceneObject& parent = Owner().In().Get<SceneTree>().Make(Owner().In(), Owner(), "Grid-Background");
    GenerateColumnMasks(parent);
    GenerateDropperMasks(parent);
    GenerateGapMasks(parent);
    ::ItemsCollection::Found looks[]{
        _services->ItemsCollection.GetBackground(false), _services->ItemsCollection.GetBackground(true)};
    for (const auto& cell : GetCells())
        if (!cell->IsNull)
            Put(looks[(cell->Coord.X + cell->Coord.Y) % 2], parent,
                GetWorldPosition(cell->Coord, PieceLayer::Background), cell.get());
}

// New pieces come from the row above their column and must not be seen there.
// Neighbours of the same height share one mask.
void MatchThreeGridView::GenerateColumnMasks(SceneObject& parent)
{
    int first = -1, top = -1;  // of the columns since the last mask
    for (int x = 0; x <= Width(); ++x)
    {
        int row = 0;
        while (x < Width() && row < Height() && GetCell(x, row)->IsNull) ++row;
        if (x < Width() && row == Height()) continue;
        if (x < Width() && first >= 0 && row == top) continue;
        if (first >= 0) MaskColumns(parent, first, x - 1, top);
        first = x;
        top = row;
    }
}

// Pieces that come in below a dropper must not be seen above it either.
void MatchThreeGridView::GenerateDropperMasks(SceneObject& parent)
{
    auto entry = [this](int x, int y) {
        return x < Width() && GetCell(x, y)->IsDropper ? GetFirstRowInColumn(*this, x, y) : Height();
    };
    for (int y = 0; y < Height(); ++y)
        for (int x = 0, first = 0; x < Width(); first = ++x)
        {
            const int row = entry(x, y);
            if (row == Height()) continue;
            while (entry(x + 1, y) == row) ++x;
            MaskColumns(parent, first, x, row);
        }
}

// What falls through a gap in its column is not seen outside the board.
void MatchThreeGridView::GenerateGapMasks(SceneObject& parent)
{
    for (int x = 0; x < Width(); ++x)
        for (int y = GetFirstRowInColumn(*this, x); y < GetLastRowInColumn(*this, x); ++y)
            if (GetCell(x, y)->IsNull) MaskColumns(parent, x, x, y + 1, "GapMask");
}

void MatchThreeGridView::MaskColumns(SceneObject& parent, int first, int last, int row, std::string_view name)
{
    auto looks = _services->ItemsCollection.GetMask();
    if (!looks) return;
    SceneObject& mask = looks->Copy(parent.In(), parent);
    mask.Name = Format("{0} {1}-{2}", name, first, last);
    Vector3 left = GetWorldPosition({first, row - 1}, PieceLayer::Background),
            right = GetWorldPosition({last, row - 1}, PieceLayer::Background);
    mask.SetLocalScale({_cellSize * float(last - first + 1), _cellSize, mask.LocalScale().Z});
    mask.SetPosition({(left.X + right.X) / 2, right.Y, mask.Position().Z});
}

void MatchThreeGridView::GenerateBorders()
{
    SceneObject& parent = Owner().In().Get<SceneTree>().Make(Owner().In(), Owner(), "Grid-Border");
    parent.SetIndex(0);
    for (int x = 0; x <= Width(); ++x)
        for (int y = 0; y <= Height(); ++y) GenerateBordersAt(parent, {x, y});
}

// The sides of the cell below and right of a corner, and the piece that joins the sides around the corner itself.
void MatchThreeGridView::GenerateBordersAt(SceneObject& parent, Vector2Int vertex)
{
    using enum BorderType;
    static constexpr std::optional<BorderType> Corners[16]{// cell 8, above it 4, left of it 2, above left 1
        {}, UpLeftCorner, DownLeftCorner, RightVerticalBridge, UpRightCorner, DownHorizontalBridge, CrossReverseCorner,
        DownRightReverseCorner, DownRightCorner, CrossCorner, UpHorizontalBridge, UpRightReverseCorner,
        LeftVerticalBridge, DownLeftReverseCorner, UpLeftReverseCorner, {}};

    Vector3 place = GetWorldPosition(vertex, PieceLayer::Background);
    auto put = [&](BorderType type) { Put(_services->ItemsCollection.GetBorder(type), parent, place); };
    bool cell = IsNeighborExist(vertex, {0, 0}), up = IsNeighborExist(vertex, {0, -1}),
         left = IsNeighborExist(vertex, {-1, 0});
    if (cell)
    {
        if (!up) put(UpBorder);
        if (!IsNeighborExist(vertex, {0, 1})) put(DownBorder);
        if (!left) put(LeftBorder);
        if (!IsNeighborExist(vertex, {1, 0})) put(RightBorder);
    }
    if (auto corner = Corners[cell * 8 + up * 4 + left * 2 + IsNeighborExist(vertex, {-1, -1})]) put(*corner);
}
