#include "Board/Level/LevelIdCollection.h"
#include "Board/Utility/Random.h"
#include <algorithm>

namespace Core
{
static constexpr std::string_view Signs = "ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789asdfghjklqwertyuiopzxcvbnm";
static constexpr int SignsInId = 8;
static constexpr int MostDraws = 11;  // an id that is still taken after them is told all the same

std::string LevelIdCollection::GetNewLevelId(const std::string& levelName) const
{
    Random random;
    std::string id;
    for (int draw = 0; draw < MostDraws && (!draw || std::ranges::find(LevelIds, id) != LevelIds.end()); ++draw)
        id = levelName + random.NextString(Signs, SignsInId);
    return id;
}
}  // namespace Core
