#pragma once
#include "Framework/Events/EventDef.h"

// Levels as screens number them, from 1; both ends belong to it.
struct LevelRange
{
    int First = 1, Last = 1;

    float Progress(int levelsWon) const;  // from 0 to 1
    int Percent(int levelsWon) const;
    bool operator==(const LevelRange&) const = default;
};

LevelRange LevelsOfEpisode(const EventDef& road, int episode);
LevelRange LevelsOfArea(const EventDef& road, int episode, int area);

// Where a card of a list stands, seen from the current one.
enum class RoadState : uint8_t { Finished, Current, Locked };
RoadState RoadStateOf(int index, int currentIndex);

inline std::string AreaNameKey(const std::string& id) { return id + "_AreaName"; }  // of an episode or an area
