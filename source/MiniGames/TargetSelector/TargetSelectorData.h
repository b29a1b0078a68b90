#pragma once
#include "Engine/Base/Format.h"
#include "Engine/Data/Fields.h"
#include "Engine/Data/Random.h"
#include <algorithm>

// How hard some rounds are. Counts are drawn from the minimum up to, but without, the maximum.
struct TargetSelectorRoundData
{
    int Round = 0;                               // the entry applies to rounds below this one
    double Duration = 0;                         // seconds
    int CellCountMin = 0, CellCountMax = 0;      // cells beside the target's
    int SpriteCountMin = 0, SpriteCountMax = 0;  // different pictures in them

    int GetCellCount(Random& random) const { return random.Next(CellCountMin, CellCountMax); }
    int GetSpriteCount(Random& random) const { return random.Next(SpriteCountMin, SpriteCountMax); }

    void Fields(FieldList& f) { f.FIELDS(Round, Duration, CellCountMin, CellCountMax, SpriteCountMin, SpriteCountMax); }
};

struct TargetSelectorData
{
    std::vector<TargetSelectorRoundData> RoundDatas;  // the last holds for all later rounds

    // They may be written in any order, but only one for each round.
    void Sort()
    {
        std::ranges::sort(RoundDatas, {}, &TargetSelectorRoundData::Round);
        const auto twice = std::ranges::adjacent_find(RoundDatas, {}, &TargetSelectorRoundData::Round);
        if (twice != RoundDatas.end()) throw BadData(Format("RoundDatas has two rows for round {0}", twice->Round));
    }
    const TargetSelectorRoundData& GetRoundData(int round) const
    {
        for (const TargetSelectorRoundData& row : RoundDatas)
            if (row.Round > round) return row;
        return RoundDatas.at(RoundDatas.size() - 1);
    }
    void Fields(FieldList& f) { f.FIELDS(RoundDatas); }
};
