#include "Common/Level/LevelsData.h"
#include "Engine/Data/Assets.h"

LevelsData LevelsData::Read(Assets& assets)
{
    LevelsData data = *assets.Load<LevelsData>("settings/levels-data");
    const Json road = assets.ReadJson("settings/levels");
    for (const Json& address : road["levelsLoader"].Items())
    {
        if (!assets.Has(address.AsText()))
            throw BadData("settings/levels.json.levelsLoader: there is no asset " + address.AsText());
        data.LevelsMetaData.push_back(FromJson<LevelMetaData>(assets.ReadJson(address.AsText())));
    }
    return data;
}
