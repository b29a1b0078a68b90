#include "Board/Pieces/StartBoosters.h"

namespace Core
{
static PieceId ConvertBoosterString(const std::string& name, AnimRandom& random)
{
    if (name != "Rocket") return ToPieceId(name);
    return random.Next(-5, 5) > 0 ? PieceId::RocketHorizontal : PieceId::RocketVertical;
}

std::vector<PieceId> ConvertBoosters(const std::vector<std::string>& names, AnimRandom& random)
{
    std::vector<PieceId> ids;
    for (const std::string& name : names) ids.push_back(ConvertBoosterString(name, random));
    return ids;
}
}  // namespace Core
