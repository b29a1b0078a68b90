#pragma once
#include "Board/Level/LevelTopics.h"
#include "Engine/Services/Service.h"
#include "Engine/Services/Topic.h"

// Announces the level once all of it is there.
class LevelDataPublisher : public IStart
{
public:
    void Start() override { PublishLoaded(); }
    void PublishLoaded() { _levelDataLoadedPub->Publish({*_levelData}); }

private:
    Service<const Core::LevelData> _levelData;
    Service<Topic<Core::LevelDataLoaded>> _levelDataLoadedPub;
};
