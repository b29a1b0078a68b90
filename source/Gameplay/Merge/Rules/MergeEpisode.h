#pragma once
#include "Board/Rules/GridController.h"
#include "Common/Progress/Area.h"
#include "Common/Progress/AreasCollection.h"
#include "Engine/Services/Service.h"
#include "Gameplay/Merge/Rules/MergeBoardTexts.h"

class AnalyticsManager;
class IStorageApi;
class MergeGridData;
class MergePrizes;
class UserWallet;
struct MergeEggUnlocked;

// What the player's record keeps of the episode whose board is shown. A service of that board.
class MergeEpisode : public Object
{
public:
    const Area& Definition() const { return *_area; }
    bool IsCompleted() const;

    Core::GridCopy LoadBoard();  // into the model
    void SaveBoard();            // from the model, which is ahead of the screen; nothing before it was loaded
    bool HasChanged() const;     // it lies otherwise than in the record
    bool IsOutdated() const;     // another device has gone on with this board: it must be loaded anew, and is not saved

    // Records an item that pays a prize when it is merged for the first time, and answers what to announce.
    std::optional<MergeEggUnlocked> Unlock(Core::PieceId item);

private:
    MergeBoardTexts::Tiles Tiles() const;
    std::vector<std::string> RecordedCells() const;
    Task<> Store();

    Service<const Area> _area;
    Service<const AreasCollection> _areas;
    Service<const Core::LevelData> _level;
    Service<const Core::ItemsData> _recipes;
    Service<const MergePrizes> _prizes;
    Service<Core::GridController> _model;
    Service<MergeGridData> _record;
    Service<IStorageApi> _storageApi;
    Service<const UserWallet> _wallet;
    Service<AnalyticsManager> _analytics;
    std::optional<std::vector<std::string>> _lastCells;  // as the board read or wrote them; none before it was loaded
    std::vector<std::string> _openedCells;               // as they lay when it was loaded
};
