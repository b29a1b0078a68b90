#pragma once
#include "Common/Progress/AreasCollection.h"
#include "Meta/Areas/Lists/EpisodeDialog.h"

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
    const EpisodeDialog::Params _opened = Given();
    Service<MergeGridData> _mergeGridData;
    Service<AreasCollection> _areas;
};
