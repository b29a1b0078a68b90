#include "Gameplay/Merge/Rules/MergeEpisode.h"
#include "Board/Grid/GridData.h"
#include "Common/Analytics/AnalyticsManager.h"
#include "Common/Menu/MenuMessages.h"
#include "Engine/Base/Log.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Storage/MergeGridData.h"
#include "Framework/Sync/IStorageApi.h"
#include "Gameplay/Merge/MergeGridDataExtension.h"
#include "Gameplay/Merge/MergePrizes.h"
#include <algorithm>

bool MergeEpisode::IsCompleted() const
{
    return MergeGridDataExtension::IsEpisodeCompleted(*_record, *_areas, _area->Id);
}

MergeBoardTexts::Tiles MergeEpisode::Tiles() const
{
    MergeBoardTexts::Tiles tiles;
    tiles.Locked = _area->GetLockedTiles((*_wallet)[BankId::Level], _record->GetClaimedMergePrizeCount(_area->Id));
    for (const MergePrize& prize : _area->MergePrizeList)
        for (Vector2Int tile : prize.TilesPos)
            if (std::ranges::find(tiles.Locked, tile) == tiles.Locked.end()) tiles.Opened.push_back(tile);
    return tiles;
}

std::vector<std::string> MergeEpisode::RecordedCells() const
{
    return _record->GetGridData(_area->Id).Cells.value_or(std::vector<std::string>());
}

bool MergeEpisode::HasChanged() const
{
    return _lastCells && RecordedCells() != MergeBoardTexts::Write(_model->GetGrid());
}

bool MergeEpisode::IsOutdated() const { return _lastCells && *_lastCells != RecordedCells(); }

Core::GridCopy MergeEpisode::LoadBoard()
{
    _lastCells = RecordedCells();
    const auto cells = MergeBoardTexts::Read(*_lastCells, *_level, *_recipes, Tiles());

    // A board takes no taps once its moves are gone, so a count that only damage can have made so small is not taken.
    const int moves = _record->GetGridData(_area->Id).Move;
    const bool isPlausible = moves > _level->MoveCount() / 2 && moves <= _level->MoveCount();
    Core::GridCopy board = _model->GenerateGrid(cells, isPlausible ? moves : -1);
    _openedCells = MergeBoardTexts::Write(_model->GetGrid());
    return board;
}

void MergeEpisode::SaveBoard()
{
    if (!_lastCells || IsOutdated()) return;
    std::vector<std::string> cells = MergeBoardTexts::Write(_model->GetGrid());
    if (_lastCells->empty() && cells == _openedCells) return;  // whoever only looks at a board has not played it

    _lastCells = std::move(cells);
    _record->SetGridData(_area->Id, *_lastCells, _model->GetRemainingMoves());
    Store().Forget();
}

Task<> MergeEpisode::Store()
{
    const Response answer = co_await Caught(_storageApi->Set(*_record, true));
    if (answer.IsSuccessful()) Log::Info("saved Succsessfully");
    else Log::Warning("failed to save grid data");
}

std::optional<MergeEggUnlocked> MergeEpisode::Unlock(Core::PieceId item)
{
    const std::string id = NameOf(item);
    const PieceMergePrize* prize = _prizes->Item(id);
    if (!prize || prize->Prizes.empty() || _record->GetItemData(_area->Id, id)) return {};
    _analytics->SendMergeItemUnlocked(id, (*_wallet)[BankId::Level]);
    _record->SetItemUnlocked(_area->Id, id);
    return MergeEggUnlocked{id, prize->Prizes};
}
