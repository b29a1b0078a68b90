#include "Gameplay/Merge/Visual/MergeGridView.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Scene/SceneTree.h"
#include "Framework/Bank/BankIds.h"
#include "Gameplay/Merge/Rules/MergeCatalogue.h"
#include "Gameplay/Merge/Rules/MergeEpisode.h"
#include "Gameplay/Merge/Visual/MergeBackground.h"
#include <cmath>

void MergeGridView::Created()
{
    GridView::Created();
    _needMergeItem->Subscribe(Life(), [this](const NeedMergeItem& request) { OnNeedMergeEgg(request); });
    _needTileUnlock->Subscribe(Life(), [this](const NeedTileUnlock& unlock) { OnTileUnlocked(unlock); });
    _beforeMove->Subscribe(Life(), [this](const Core::BeforeMovePlay& move) { RecordMove(move); });
    _afterMove->Subscribe(Life(), [this](const Core::AfterMovePlay& move) { AfterMovePlayed(move); });
}

void MergeGridView::Fields(FieldList& f)
{
    GridView::Fields(f);
    f.FIELDS(_cellHeight, _cellExtraHeight, _tile);
}

void MergeGridView::Destroyed()
{
    if (_episode->HasChanged()) SaveGridData();
    GridView::Destroyed();
}

void MergeGridView::SaveGridData() { _episode->SaveBoard(); }

// ---- layout ----

// All pieces have the same depth: on a canvas a nearer one would show through the dialogs that open over the board.
Vector3 MergeGridView::GetWorldPosition(Vector2Int index, Core::PieceLayer) const
{
    if (!Exists() || GetCells().empty()) return {};
    const Vector2 cells{float(index.X) - float(Width() - 1) / 2, float(Height() - 1) / 2 - float(index.Y)};
    return Owner().World().Apply(cells * Vector2{_cellSize, _cellHeight} + Vector2{0, RaiseOf(index.X)});
}

Vector2Int MergeGridView::CellAt(Vector3 worldPosition) const
{
    const Vector3 local = Owner().World().Undo(worldPosition);
    const int column = int(std::floor(local.X / _cellSize + float(Width()) / 2));
    return {column, int(std::floor(float(Height()) / 2 - (local.Y - RaiseOf(column)) / _cellHeight))};
}

// The whole board stays in the middle.
float MergeGridView::RaiseOf(int column) const { return (column % 2 == 0 ? -0.5f : 0.5f) * _cellExtraHeight; }

Vector2 MergeGridView::SizeOf(const Core::LevelData& level) const
{
    return {float(level.Width) * _cellSize, float(level.Height) * _cellHeight + _cellExtraHeight};
}

// Lower rows over higher ones, and odd columns over even ones.
static int GetSortOrder(Vector2Int index) { return 2 * index.Y + (index.X % 2 == 0 ? 0 : 1); }

// By its place in the tree: a renderer's order would lift it over the dialogs that open over the board.
void MergeGridView::SetSortOrder(PieceView& piece, Vector2Int index) const
{
    int place = 0;
    for (const SceneObject* other : piece.Owner().Parent()->Children())
    {
        if (other == &piece.Owner()) continue;
        if (GetSortOrder(other->Get<PieceView>().Coord()) > GetSortOrder(index)) break;
        ++place;
    }
    piece.Owner().SetIndex(place);
}

MergeBackground* MergeGridView::OpenTileAt(Vector2Int at) const
{
    const CellView* cell = GetCell(at);
    const bool isOpen = cell && cell->Background && cell->Background->IsActiveSelf();
    return isOpen ? &cell->Background->Get<MergeBackground>() : nullptr;
}

// ---- building ----

Core::GridCopy MergeGridView::GenerateGridData() { return _episode->LoadBoard(); }

Task<> MergeGridView::GenerateGrid(Core::GridCopy grid, bool)
{
    if (std::exchange(_isInitializing, true)) co_return;
    _mergeCloud->HidePanel();
    const Core::GridCells& cells = grid->Grid();
    MakeCells(cells.Width, cells.Height);
    for (const Core::Cell& cell : cells.GetCells())
    {
        GetCell(cell.Coord)->SetFromData(cell);
        using enum Core::PieceLayer;
        for (Core::PieceLayer layer : {Background, Forground, Middleground})
            if (const Core::PieceData* piece = cell.GetPiece(layer); piece && CellView::IsShown(*piece, cells))
                CreatePiece(piece->Id, cell.Coord, piece->UniqueId, layer)->SetDataFrom(*piece);
    }
    GenerateBackgrounds();

    co_await Delay(0.25, Life());
    if (_episode->IsCompleted()) co_await ClearCompletedBoard();
}

void MergeGridView::GenerateBackgrounds()
{
    SceneObject& tiles = Owner().In().Get<SceneTree>().Make(Owner().In(), Owner(), "Grid-Background");
    tiles.SetIndex(0);  // under the pieces
    for (const auto& cell : GetCells())
    {
        if (cell->IsNull) continue;
        SceneObject& object = _tile->Copy(tiles.In(), tiles);
        object.Name = Format("Tile_{0}_{1}", cell->Coord.X, cell->Coord.Y);
        object.SetPosition(GetWorldPosition(cell->Coord, Core::PieceLayer::Background));
        auto& tile = object.Get<MergeBackground>();
        tile.Coord = cell->Coord;
        tile.SetSprite(_gameplayData->TileNormalBG);
        object.SetActive(!cell->Middle() || cell->Middle()->Id() != Core::PieceId::BlockMid);
        cell->Background = object;
    }
}

// ---- what the screen asks for ----

void MergeGridView::OnNeedMergeEgg(const NeedMergeItem& request)
{
    if (request.ItemId == BankId::Gem) return;  // MergeContext shows those
    // An outdated board is replaced in the next frame: the egg would be paid for and gone.
    const bool isPlaced = !_episode->IsOutdated() && AddPiece(request.ItemId);
    SaveGridData();
    _addMergeEggPub->Publish({isPlaced, request.BulkAdd});
}

bool MergeGridView::AddPiece(const std::string& itemId)
{
    const Core::PieceId id = Core::ToPieceId(itemId);
    if (id == Core::PieceId::None || NameOf(id) != itemId) return false;
    std::optional<Core::GridResult> result = _services->GridController.AddMergePiece(id);
    if (result) Show(std::move(*result), true).Forget();
    return result.has_value();
}

void MergeGridView::OnTileUnlocked(const NeedTileUnlock& unlock)
{
    if (!unlock.EpisodeId.empty() && unlock.EpisodeId != _episode->Definition().Id) return;
    for (Vector2Int at : unlock.Coords)
    {
        const CellView* cell = GetCell(at);
        if (!cell || !cell->Background || OpenTileAt(at)) continue;  // on an open tile the hit would find an item
        _pendingInputs.push_back({at, at, Core::PowerUpType::ExplodeCell});
        cell->Background->SetActive(true);
        Scale(*cell->Background, 0.5f, 0.3, {.Curve = OutBack, .From = true});
    }
}

// ---- moves ----

// Before the move is shown, so that closing the screen during its animation loses nothing. The server hears of each
// move, as it does of the eggs and prizes: else another device would find the eggs spent and the old board.
void MergeGridView::RecordMove(const Core::BeforeMovePlay& move)
{
    const Core::Change& root = *move.GridResult->Root;
    if (const auto* merge = Core::As<Core::MergeChange>(&root))
        if (auto unlocked = _episode->Unlock(merge->CreatedBooster.Id))
            _unannounced.emplace(merge->CreatedBooster.InstanceId, std::move(*unlocked));

    using enum Core::ChangeType;
    if (root.Type == Merge || root.Type == ValidMove || root.Type == PowerUp) SaveGridData();
}

void MergeGridView::AfterMovePlayed(const Core::AfterMovePlay& move)
{
    const auto* merge = Core::As<Core::MergeChange>(move.GridResult->Root.get());
    if (!merge) return;
    if (auto unlocked = _unannounced.extract(merge->CreatedBooster.InstanceId))
        _mergeEggPub->Publish(unlocked.mapped());
}

// ---- a completed episode ----

Task<> MergeGridView::ClearCompletedBoard()
{
    const Area& episode = _episode->Definition();
    const Core::PieceId last = Core::ToPieceId(episode.MergeDataList.back().Id);
    for (const auto& cell : GetCells())
    {
        // A move that still plays would be compared with a board that has lost a piece since.
        co_await WaitWhile([this] { return Moving; }, Life());
        const PieceViewHandle piece = cell->Middle();
        const int index = piece && piece->Id() != last ? episode.FindMergeDataIndex(NameOf(piece->Id())) : -1;
        if (index >= 0) co_await TurnIntoGems(piece, index + 1);
    }
    if (!FindLast(last)) co_await AddMissingLastPiece(last);
    if (PieceViewHandle piece = FindLast(last); piece && episode.HasMiniGame) _mergeCloud->ShowPanel(piece, episode.Id);
}

// The item leaves the record in the same step in which its gems are paid; only its picture stays to shrink.
Task<> MergeGridView::TurnIntoGems(PieceViewHandle piece, int gems)
{
    Core::GridData& model = _services->GridController.GetGrid();
    model.BeginRequest();
    model.DeletePiece(piece.Pointer(), Core::PieceId::None);
    model.EndRequest();
    RemovePiece(piece);
    SaveGridData();
    _context->GrantGems(gems, piece->Owner().Position());

    co_await Scale(piece->GetVisualParent(), 0, 0.2).Done(Life());
    DestroyPiece(piece);
}

Task<> MergeGridView::AddMissingLastPiece(Core::PieceId last)
{
    if (last == Core::PieceId::None)
    {
        Log::Error("couldnt find missing last piece");
        co_return;
    }
    std::optional<Core::GridResult> result = _services->GridController.AddMergePiece(last);
    if (result) co_await Show(std::move(*result), false);
    else Log::Error("couldnt generate missing last piece");
}

PieceViewHandle MergeGridView::FindLast(Core::PieceId kind) const
{
    PieceViewHandle found;
    for (const auto& cell : GetCells())
        if (PieceViewHandle piece = cell->Middle(); piece && piece->Id() == kind) found = piece;
    return found;
}
