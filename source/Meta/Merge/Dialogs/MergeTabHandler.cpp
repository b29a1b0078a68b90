#include "Meta/Merge/Dialogs/MergeTabHandler.h"
#include "Common/Controls/RowList.h"
#include "Meta/Merge/Dialogs/MergeItem.h"

void MergeTabHandler::Init(std::string episodeId, MergeGridData& mergeGridData, AreasCollection& areas)
{
    _episode = areas.Item(episodeId);
    _mergeGridData = &mergeGridData;
}

void MergeTabHandler::Created()
{
    if (_episode) _mergeItems->Show<MergeItem>(ChainOf(*_episode, *_mergeGridData));
}

void MergeTabHandler::Fields(FieldList& f) { f("_mergeItems", _mergeItems); }
