#pragma once
#include "Framework/Storage/OnlineStorageObject.h"
#include <optional>
#include <vector>

struct UnlockedItem
{
    std::string Id;
    bool Claimed = false;  // its prize
    void Fields(FieldList& f);
};

// The board of one episode.
struct GridDataDictionary
{
    std::string Key;                                // episode
    int32_t Move = 0;                               // moves left
    std::optional<std::vector<std::string>> Value;  // cells; none before the first save
    int32_t ClaimedPrizeCount = 0, MiniGamePlayCount = 0;
    void Fields(FieldList& f);
};

struct ClaimedPrizeDictionary
{
    std::string Key;                  // episode
    std::vector<UnlockedItem> Value;  // as they were unlocked
    void Fields(FieldList& f);
};

// The saved merge boards and the items unlocked on them. At first there was one board; what was stored then moves into
// the first episode.
class MergeGridData : public StorageObject
{
public:
    struct Board
    {
        std::optional<std::vector<std::string>> Cells;
        int32_t Move;  // −1: the episode's own number of moves
    };

    void ValidateData();
    const std::vector<UnlockedItem>* GetEpisodeUnlockedItems(const std::string& episodeId);
    const UnlockedItem* GetItemData(const std::string& episodeId, const std::string& id);
    const UnlockedItem* GetLastClaimedPrize(const std::string& episodeId);
    UnlockedItem& SetItemUnlocked(const std::string& episodeId, const std::string& id);
    void AddClaimedPrize(const std::string& episodeId, const std::string& id)
    {
        SetItemUnlocked(episodeId, id).Claimed = true;
    }
    bool IsItemUnlocked(const std::string& id) const;  // in any episode

    Board GetGridData(const std::string& episodeId);
    void SetGridData(const std::string& episodeId, std::vector<std::string> cells, int32_t move);

    int32_t GetClaimedMergePrizeCount(const std::string& episodeId) const;
    void IncrementClaimedMergePrizeCount(const std::string& episodeId);
    void ClaimMergePrize(const std::string& episodeId);
    int32_t GetMiniGamePlayCount(const std::string& episodeId) const;
    void IncrementMiniGamePlayCount(const std::string& episodeId);

    std::string StorageId() const override { return "merge_data"; }
    void Clear() override;
    void Fields(FieldList& f) override;

private:
    GridDataDictionary& EntryOf(const std::string& episodeId);  // made when it is missing

    std::optional<std::vector<std::string>> _oldGrid;
    std::vector<GridDataDictionary> _grids;
    std::optional<std::vector<UnlockedItem>> _oldPrizes;
    std::vector<ClaimedPrizeDictionary> _prizes;
};
