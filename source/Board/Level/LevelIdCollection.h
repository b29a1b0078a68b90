#pragma once
#include <string>
#include <vector>

namespace Core
{
// The ids that levels have already.
class LevelIdCollection
{
public:
    std::vector<std::string> LevelIds;

    // The name and eight signs behind it. Does not join the ids.
    std::string GetNewLevelId(const std::string& levelName) const;
};
}  // namespace Core
