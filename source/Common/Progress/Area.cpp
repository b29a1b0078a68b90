#include "Common/Progress/Area.h"
#include "Common/Progress/MiniGameNames.h"
#include "Engine/Data/EnumTable.h"
#include <algorithm>

const NameTable& NamesOf(PrizeType) { return EnumTable<PrizeType>(); }
const NameTable& NamesOf(MiniGameNames) { return EnumTable<MiniGameNames>(); }

static int IndexOfId(const auto& records, std::string_view id)
{
    auto found = std::find_if(records.begin(), records.end(), [id](const auto& record) { return record.Id == id; });
    return found == records.end() ? -1 : int(found - records.begin());
}

const AreaBGData* Area::FindPictures(const std::string& areaId) const
{
    auto found = BackgroundDic.find(areaId);
    return found == BackgroundDic.end() ? nullptr : &found->second;
}

const MergeData* Area::FindMergeData(std::string_view id) const
{
    const int index = FindMergeDataIndex(id);
    return index < 0 ? nullptr : &MergeDataList[size_t(index)];
}

int Area::FindMergeDataIndex(std::string_view id) const { return IndexOfId(MergeDataList, id); }

int Area::GetUnlockedPrizeCount(int level) const
{
    return int(std::ranges::count_if(MergePrizeList, [level](const MergePrize& prize) { return prize.Level < level; }));
}

std::vector<Vector2Int> Area::GetLockedTiles(int level, int claimedIndex) const
{
    std::vector<Vector2Int> tiles;
    for (int i = 0; i < std::ssize(MergePrizeList); ++i)
    {
        const MergePrize& prize = MergePrizeList[size_t(i)];
        if (prize.PrizeType == PrizeType::GridTile && (i >= claimedIndex || prize.Level >= level))
            tiles.insert(tiles.end(), prize.TilesPos.begin(), prize.TilesPos.end());
    }
    return tiles;
}

const MergePrize* Area::FindMergePrizeAtLevel(int level) const
{
    auto found = std::ranges::find(MergePrizeList, level, &MergePrize::Level);
    return found == MergePrizeList.end() ? nullptr : &*found;
}

void MergeData::Fields(FieldList& f) { f.FIELDS(Id, Icon); }

void MergePrize::Fields(FieldList& f) { f.FIELDS(Level, PrizeType, SlotName, TilesPos); }

void AreaBGData::Fields(FieldList& f) { f.FIELDS(AreaBG, AreaPageBG, AreaPageLockBG); }

void MiniGameDef::Fields(FieldList& f) { f.FIELDS(GameType); }

void Area::Fields(FieldList& f)
{
    f.FIELDS(Id, ComingSoon, AreaPageBG, AreaPageLockBG, AnimData, BackgroundDic, MergeItemKey, MergeIconBack,
        MergeDataList, MergePrizeList, MergePrizePoint, HasMiniGame, MiniGameDef);
}
