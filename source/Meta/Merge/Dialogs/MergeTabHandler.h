#pragma once
#include "Common/Progress/AreasCollection.h"
#include "Engine/Scene/Component.h"

class BaseBoard;
class MergeGridData;

// The tab of the episode dialog that shows the episode's chain as a collection.
class MergeTabHandler : public Component
{
public:
    void Created() override;
    void Fields(FieldList& f) override;

private:
    Ref<BaseBoard> _mergeItems;
    const Area* _episode = nullptr;
    Service<MergeGridData> _mergeGridData;
    std::string _episodeId = Given();
    Service<AreasCollection> _areas;
};
