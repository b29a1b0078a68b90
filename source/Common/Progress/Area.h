#pragma once
#include "Engine/Base/Vector2Int.h"
#include "Framework/SDictionary.h"
#include "Framework/Utility/AddressableLoader.h"

// One item of an episode's merge chain.
struct MergeData
{
    std::string Id;
    AddressableLoader Icon;
    void Fields(FieldList& f);
};

enum class PrizeType : uint8_t { Skin, GridTile, Gem };
const NameTable& NamesOf(PrizeType);

// A prize of an episode's merge board.
struct MergePrize
{
    int Level = 0;  // winning the level of this index unlocks it
    ::PrizeType PrizeType = ::PrizeType::Skin;
    std::string SlotName;              // the skin, and the points where it or the gems land
    std::vector<Vector2Int> TilesPos;  // of the tiles that stay shut until it is claimed
    void Fields(FieldList& f);
};

// The pictures of one area.
struct AreaBGData
{
    AddressableLoader AreaBG;          // the template of the scene behind its levels
    AddressableLoader AreaPageBG;      // and behind the home page, on its card and in dialogs
    AddressableLoader AreaPageLockBG;  // the scene on its card while it is locked
    void Fields(FieldList& f);
};

enum class MiniGameNames : uint8_t;  // MiniGameNames.h lists them, and grows with every game

struct MiniGameDef
{
    MiniGameNames GameType{};
    void Fields(FieldList& f);
};

// What belongs to one episode. (The areas inside an episode are the missions of its definition; see AreaLogic.)
struct Area
{
    std::string Id;
    bool ComingSoon = false;                             // a placeholder for future episodes
    AddressableLoader AreaPageBG, AreaPageLockBG;        // the scenes on its card, open and locked
    AddressableLoader AnimData;                          // an EpisodeCharAnimData
    SDictionary<std::string, AreaBGData> BackgroundDic;  // by the id of the area
    std::string MergeItemKey;                            // the wallet's id of its eggs
    AddressableLoader MergeIconBack;
    std::vector<MergeData> MergeDataList;
    std::vector<MergePrize> MergePrizeList;
    AddressableLoader MergePrizePoint;  // a template with the points where prizes land
    bool HasMiniGame = false;           // once its merge board is complete
    ::MiniGameDef MiniGameDef;

    const AreaBGData* FindPictures(const std::string& areaId) const;
    const MergeData* FindMergeData(std::string_view id) const;
    int FindMergeDataIndex(std::string_view id) const;  // −1 when absent
    int GetUnlockedPrizeCount(int level) const;         // level: how many are won
    std::vector<Vector2Int> GetLockedTiles(int level, int claimedIndex) const;
    const MergePrize* FindMergePrizeAtLevel(int level) const;
    void Fields(FieldList& f);
};
