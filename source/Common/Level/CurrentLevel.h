#pragma once
#include "Engine/Base/EnumNames.h"
#include <cstdint>
#include <string>
#include <vector>

enum class LevelType : uint8_t { Tutorial, Normal, Champion };

// The level that is played next or now: the menu fills it in, the level reads it.
struct CurrentLevel
{
    bool TestMode = false;
    int TutorialLevel = 0;                     // how many tutorial levels are done
    int Level = 0;                             // from 0
    std::vector<std::string> Boosters;         // chosen before the level
    std::vector<std::string> SeabirdBoosters;  // gifts
    std::string Background;                    // address of a painted scene, or empty
    std::string MergeItemKey;
    ::LevelType LevelType = ::LevelType::Tutorial;
    int AnalyticLevelId = 0;
    int ButlerIndex = 0;     // who brought the gifts; 0: nobody
    float StartTime = 0;     // game seconds
    bool TookHeart = false;  // unlimited hearts and a new player's first warm-up cost none

    std::string TypeName() const { return std::string(EnumNames<::LevelType>[size_t(LevelType)]); }  // for reports
};
