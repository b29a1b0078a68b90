#include "Meta/Areas/EpisodeRoad.h"

float LevelRange::Progress(int levelsWon) const
{
    if (levelsWon >= Last) return 1;
    if (levelsWon < First) return 0;
    return float(levelsWon + 1 - First) / float(Last - First);
}

int LevelRange::Percent(int levelsWon) const { return int(Progress(levelsWon) * 100); }

LevelRange LevelsOfEpisode(const EventDef& road, int episode)
{
    const auto lastOf = [&road](int index) {
        const auto& areas = road.Levels.at(size_t(index)).Missions;
        return areas.at(areas.size() - 1).Count;
    };
    return {episode > 0 ? lastOf(episode - 1) + 1 : 1, lastOf(episode)};
}

LevelRange LevelsOfArea(const EventDef& road, int episode, int area)
{
    const auto& areas = road.Levels.at(size_t(episode)).Missions;
    const int first = area > 0 ? areas.at(size_t(area - 1)).Count + 1 : LevelsOfEpisode(road, episode).First;
    return {first, areas.at(size_t(area)).Count};
}

RoadState RoadStateOf(int index, int currentIndex)
{
    if (index == currentIndex) return RoadState::Current;
    return index < currentIndex ? RoadState::Finished : RoadState::Locked;
}
