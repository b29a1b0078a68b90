#include "Framework/Storage/MergeGridData.h"
#include "Engine/Data/Fields.h"
#include "Framework/Utility/AddCapped.h"
#include <algorithm>

namespace
{
const std::string FirstEpisode = "Episode1";

auto* Find(auto& list, const std::string& key)
{
    auto found = std::ranges::find_if(list, [&](const auto& entry) { return entry.Key == key; });
    return found == list.end() ? nullptr : &*found;
}
void Increase(int32_t& count) { count = AddCapped(count, 1); }
auto* FindItem(auto& list, const std::string& id)
{
    auto found = std::ranges::find_if(list, [&](const auto& item) { return item.Id == id; });
    return found == list.end() ? nullptr : &*found;
}
}  // namespace

void UnlockedItem::Fields(FieldList& f) { f("Id", Id)("Claimed", Claimed); }
void GridDataDictionary::Fields(FieldList& f)
{
    f("Key", Key)("Move", Move)("Value", Value);
    f("ClaimedPrizeCount", ClaimedPrizeCount)("MiniGamePlayCount", MiniGamePlayCount);
}
void ClaimedPrizeDictionary::Fields(FieldList& f) { f("Key", Key)("Value", Value); }

void MergeGridData::Fields(FieldList& f)
{
    StorageObject::Fields(f);
    f("GridData", _oldGrid, Replace)("GridDataDic", _grids, Replace);
    f("ClaimedPrizes", _oldPrizes, Replace)("ClaimedPrizesDic", _prizes, Replace);
}

void MergeGridData::ValidateData()
{
    if (_oldPrizes && !Find(_prizes, FirstEpisode)) _prizes.push_back({FirstEpisode, std::exchange(*_oldPrizes, {})});
    if (_oldGrid && !Find(_grids, FirstEpisode))
    {
        EntryOf(FirstEpisode).Value = std::move(*_oldGrid);
        _oldGrid.reset();
    }
}

const std::vector<UnlockedItem>* MergeGridData::GetEpisodeUnlockedItems(const std::string& episodeId)
{
    ValidateData();
    auto* episode = Find(_prizes, episodeId);
    return episode ? &episode->Value : nullptr;
}

const UnlockedItem* MergeGridData::GetItemData(const std::string& episodeId, const std::string& id)
{
    auto* items = GetEpisodeUnlockedItems(episodeId);
    return items ? FindItem(*items, id) : nullptr;
}

const UnlockedItem* MergeGridData::GetLastClaimedPrize(const std::string& episodeId)
{
    auto* items = GetEpisodeUnlockedItems(episodeId);
    return items && !items->empty() ? &items->back() : nullptr;
}

UnlockedItem& MergeGridData::SetItemUnlocked(const std::string& episodeId, const std::string& id)
{
    ValidateData();
    auto* episode = Find(_prizes, episodeId);
    if (!episode) episode = &_prizes.emplace_back(ClaimedPrizeDictionary{episodeId, {}});
    auto* item = FindItem(episode->Value, id);
    return item ? *item : episode->Value.emplace_back(UnlockedItem{id});
}

bool MergeGridData::IsItemUnlocked(const std::string& id) const
{
    return id.empty() || std::ranges::any_of(_prizes, [&](const auto& episode) { return FindItem(episode.Value, id); });
}

MergeGridData::Board MergeGridData::GetGridData(const std::string& episodeId)
{
    ValidateData();
    auto* entry = Find(_grids, episodeId);
    if (!entry) return {std::vector<std::string>(), -1};
    bool counted = episodeId == FirstEpisode && !GetItemData(episodeId, "MP3");
    return {entry->Value, counted ? entry->Move : -1};
}

void MergeGridData::SetGridData(const std::string& episodeId, std::vector<std::string> cells, int32_t move)
{
    ValidateData();
    auto& entry = EntryOf(episodeId);
    entry.Value = std::move(cells);
    entry.Move = move;
}

int32_t MergeGridData::GetClaimedMergePrizeCount(const std::string& episodeId) const
{
    auto* entry = Find(_grids, episodeId);
    return entry ? entry->ClaimedPrizeCount : 0;
}

void MergeGridData::ClaimMergePrize(const std::string& episodeId)
{
    if (auto* entry = Find(_grids, episodeId)) Increase(entry->ClaimedPrizeCount);
}

void MergeGridData::IncrementClaimedMergePrizeCount(const std::string& episodeId)
{
    Increase(EntryOf(episodeId).ClaimedPrizeCount);
}
void MergeGridData::IncrementMiniGamePlayCount(const std::string& episodeId)
{
    Increase(EntryOf(episodeId).MiniGamePlayCount);
}

int32_t MergeGridData::GetMiniGamePlayCount(const std::string& episodeId) const
{
    auto* entry = Find(_grids, episodeId);
    return entry ? entry->MiniGamePlayCount : 0;
}

GridDataDictionary& MergeGridData::EntryOf(const std::string& episodeId)
{
    auto* entry = Find(_grids, episodeId);
    return entry ? *entry : _grids.emplace_back(GridDataDictionary{.Key = episodeId});
}

void MergeGridData::Clear()
{
    State = OnlineObjectState::Pending;
    VersionNo = 0;
    _oldGrid.reset();
    _grids.clear();
    _oldPrizes.reset();  // else one account's items would move into the next account's board
    _prizes.clear();
}
