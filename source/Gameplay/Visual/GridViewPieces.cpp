#include "Board/Level/LevelData.h"
#include "Engine/Base/Log.h"
#include "Engine/Scene/SceneTree.h"
#include "Gameplay/Pieces/Animation/PieceAnimationController.h"
#include "Gameplay/Visual/GridView.h"
#include "Gameplay/Visual/GridViewExtensions.h"

// The register of piece views: which there are, and in which cells they lie.

using namespace Core;

void GridView::MakeCells(int width, int height)
{
    _width = width;
    _height = height;
    _grid.clear();
    for (int x = 0; x < width; ++x)
        for (int y = 0; y < height; ++y) _grid.push_back(std::make_unique<CellView>(Vector2Int{x, y}));
}

void GridView::EmptyCells()
{
    for (const auto& cell : _grid)
    {
        cell->ClearAllPieces();
        cell->ForceClearReservations();
        cell->StopFill = false;
    }
}

// ---- finding ----

PieceViewHandle GridView::GetPiece(PieceInstanceId id) const
{
    auto found = _pieceMap.find(id);
    PieceView* view = found == _pieceMap.end() ? nullptr : found->second.Get();
    return view ? PieceViewHandle(*view) : PieceViewHandle();
}

PieceViewHandle GridView::GetPiece(const PiecePointer& pointer, bool enforceIndex) const
{
    PieceViewHandle piece = GetPiece(pointer.Id);
    return piece && enforceIndex && pointer.Index && piece->Coord() != *pointer.Index ? PieceViewHandle() : piece;
}

Vector2Int GridView::GetIndex(const PiecePointer& pointer) const
{
    if (pointer.Index) return *pointer.Index;
    PieceViewHandle piece = GetPiece(pointer.Id);
    if (!piece) throw std::out_of_range("there is no piece " + pointer.Id.ToString());
    return piece->Coord();
}

CellView& GridView::GetCell(const PiecePointer& pointer) const
{
    Vector2Int index = GetIndex(pointer);
    if (CellView* cell = GetCell(index)) return *cell;
    throw std::out_of_range("there is no cell " + index.ToString());
}

bool GridView::IsNeighborExist(Vector2Int center, Vector2Int offset) const
{
    CellView* cell = GetCell(center + offset);
    return cell && !cell->IsNull;
}

PieceType GridView::GetPieceType(PieceId id) const
{
    const PieceTemplate* kind = _services->ItemsDataCollection.GetPieceData(id);
    if (!kind) throw std::out_of_range("there is no piece " + NameOf(id));
    return kind->Type;
}

bool GridView::BoostersTakeShape() const
{
    return std::ranges::any_of(_grid, [](const auto& cell) {
        const PieceViewHandle piece = cell->Middle();
        const PieceAnimationController* motions = piece ? piece->AnimationController() : nullptr;
        return motions && piece->Type() == PieceType::Booster && motions->CurrentState() == PieceAnimation::Start;
    });
}

// ---- creating ----

PieceInstanceId GridView::GenerateNewInstanceId()
{
    for (;;)
    {
        PieceInstanceId id = _services->InstanceNumbers.New();
        if (!IsValid(id) && !id.IsNone()) return id;
        Log::Error("Hah!? How?");
    }
}

PieceViewHandle GridView::CreatePiece(PieceId id, Vector2Int index, PieceInstanceId uniqueId,
    std::optional<PieceLayer> layer, bool isFake, std::optional<PieceInstanceId> parentId)
{
    if (!Exists()) return {};
    if (uniqueId.IsNone()) uniqueId = GenerateNewInstanceId();
    else if (PieceViewHandle existing = GetPiece(uniqueId))
        throw std::invalid_argument("Cannot create two pieces with the same instance id. Already Existing Piece: `" +
                                    existing.ToString() + "`, New PieceId: `" + NameOf(id) + "`, New Index: `" +
                                    index.ToString() + "`, Instance Id: `" + uniqueId.ToString() + "`");
    if (id == PieceId::None) throw std::invalid_argument("id is None");

    PieceView& view = _services->PieceFactory.Create(id, uniqueId);
    PieceViewHandle piece(view);
    view.IsFake = isFake;
    if (parentId)
        if (PieceView* parent = GetPiece(*parentId).Get())
        {
            view.Root = parent;
            parent->VisualChildrens.push_back(view);
        }
    view.Owner().SetPosition(GetWorldPosition(index, view.Layer()));
    SetSortOrder(view, index);
    _pieceMap[uniqueId] = view;

    CellView* cell = GetCell(index);
    view.Owner().Name = NameOf(id) + (cell ? index.ToString() : "(Free)");
    if (!cell) return piece;
    try
    {
        cell->AddPiece(piece, layer);
        if (view.Size() != Vector2Int{1, 1} && view.AutoGenerateChild()) CreateBareChildren(view, index, layer);
    }
    catch (...)
    {
        DestroyPiece(piece);  // no view that lies nowhere
        throw;
    }
    return piece;
}

// A large piece lies in every cell that it covers.
void GridView::CreateBareChildren(PieceView& root, Vector2Int index, std::optional<PieceLayer> layer)
{
    auto& tree = Owner().In().Get<SceneTree>();
    for (int x = 0; x < root.Size().X; ++x)
        for (int y = 0; y < root.Size().Y; ++y)
        {
            if (x + y == 0) continue;
            Vector2Int at = index + Vector2Int{x, y};
            SceneObject& object =
                tree.Make(Owner().In(), root.Owner(), root.Owner().Name + " child(" + at.ToString() + ")");
            PieceView& child = object.Add<PieceView>();
            child.UniqueId = GenerateNewInstanceId();
            child.Root = root;
            root.AddChild(child);
            object.SetPosition(GetWorldPosition(at, PieceLayer::Middleground));
            _pieceMap[child.UniqueId] = child;
            CellView* cell = GetCell(at);
            if (!cell) throw std::out_of_range(root.ToString() + " reaches out of the board");
            cell->AddPiece(child, layer);
        }
}

PieceViewHandle GridView::CreatePiece(const NewPieceData& piece, bool isFake)
{
    return CreatePiece(
        piece.Id, piece.Index, piece.InstanceId, piece.Layer, isFake || piece.IsCreateFake, piece.ParentInstanceId);
}

PieceViewHandle GridView::CreateFreePiece(const NewPieceData& piece)
{
    return CreatePiece(piece.Id, PieceView::NoCell, piece.InstanceId, piece.Layer);
}

// ---- removing ----

PieceViewHandle GridView::RemovePiece(const PiecePointer& pointer, bool enforceIndex)
{
    PieceViewHandle piece = GetPiece(pointer, enforceIndex);
    RemovePiece(piece);
    return piece;
}

void GridView::RemovePiece(const PieceViewHandle& piece)
{
    if (!piece) return;
    if (CellView* cell = GetCell(piece->Coord())) cell->RemovePiece(piece);
}

void GridView::DestroyPiece(const PieceViewHandle& piece)
{
    PieceView* view = piece.Get();
    if (!view) return;
    for (Ref<PieceView> child : std::vector(view->ChildrenPieces))
        if (child) DestroyPiece(*child);
    RemovePiece(piece);
    _pieceMap.erase(piece.InstanceId);
    Release(*view);
}

Task<> GridView::RemovePieceData(PieceViewHandle piece, int delayMilliseconds, std::shared_ptr<DestroyChange> destroy)
{
    if (!piece) co_return;
    if (!piece->ChildrenPieces.empty())
    {
        auto below = destroy ? destroy->GetSubChangesOfType<DestroyChange>(true) : std::vector<DestroyChange*>();
        for (Ref<PieceView> child : std::vector(piece->ChildrenPieces))
            if (child && std::none_of(below.begin(), below.end(),
                             [&](DestroyChange* one) { return one->Piece.Id == child->UniqueId; }))
                RemovePieceData(*child, delayMilliseconds, destroy).Forget();
    }
    if (delayMilliseconds >= 1) co_await Delay(delayMilliseconds / 1000.0, Life());
    if (!piece) co_return;
    RemovePiece(piece);
    _pieceMap.erase(piece.InstanceId);
}

void GridView::DestroyPieceObject(
    const PieceViewHandle& piece, PieceView* view, const std::shared_ptr<DestroyChange>& destroy)
{
    RemovePieceData(piece, 0, destroy).Forget();
    if (view && view->Owner().IsActiveSelf()) Release(*view);
}

void GridView::Release(PieceView& view)
{
    for (const Ref<PieceView>& child : std::vector(view.ChildrenPieces))  // bare ones serve no second piece
        if (child) child->Owner().Destroy();
    if (_enablePool && !view.IgnorePool()) return view.Owner().Dispose();
    view.UniqueId = PieceInstanceId::None;  // gone for every handle, at once
    view.Owner().SetActive(false);
    view.Owner().Destroy();
}

void GridView::ReleaseAll()
{
    auto all = std::exchange(_pieceMap, {});
    for (auto& [id, view] : all)
        if (view && view->UniqueId == id && view->Rules()) Release(*view);
}

void GridView::Destroyed()
{
    for (const auto& tree : Trees(_lastTree)) tree->ForceCancelTree();  // whoever animates ends now
    _pieceMap.clear();
    _pendingInputs.clear();
}

// ---- ends of lines ----

namespace
{
template <class IsThere> int First(int count, IsThere&& isThere)
{
    for (int i = 0; i < count; ++i)
        if (isThere(i)) return i;
    return count;
}

template <class IsThere> int Last(int count, IsThere&& isThere)
{
    for (int i = count - 1; i >= 0; --i)
        if (isThere(i)) return i;
    return count;
}

auto InColumn(const GridView& grid, int column)
{
    return [&grid, column](int row) { return grid.IsNeighborExist({column, row}, {}); };
}
auto InRow(const GridView& grid, int row)
{
    return [&grid, row](int column) { return grid.IsNeighborExist({column, row}, {}); };
}
}  // namespace

int GetFirstRowInColumn(const GridView& grid, int column, int from)
{
    return First(grid.Height(), [&](int row) { return row >= from && InColumn(grid, column)(row); });
}
int GetLastRowInColumn(const GridView& grid, int column) { return Last(grid.Height(), InColumn(grid, column)); }
int GetFirstColumnInRow(const GridView& grid, int row) { return First(grid.Width(), InRow(grid, row)); }
int GetLastColumnInRow(const GridView& grid, int row) { return Last(grid.Width(), InRow(grid, row)); }
