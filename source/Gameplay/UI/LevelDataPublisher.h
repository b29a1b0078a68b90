#pragma once
#include "Board/Level/LevelTopics.h"
#include "Engine/Services/Service.h"
#include "Engine/Services/Topic.h"

// Announces the level once all of it is there.
class LevelDataPublisher : public IStart
{
public:
    LevelDataPublisher(const Core::LevelData& levelData, Topic<Core::LevelDataLoaded>& levelDataLoaded)
        : _levelData(levelData), _levelDataLoadedPub(levelDataLoaded)
    {}

    void Start() override { PublishLoaded(); }
    void PublishLoaded() { _levelDataLoadedPub.Publish({_levelData}); }

private:
    const Core::LevelData& _levelData;
    Topic<Core::LevelDataLoaded>& _levelDataLoadedPub;
};
