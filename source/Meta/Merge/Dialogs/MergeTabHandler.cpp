#include "Meta/Merge/Dialogs/MergeTabHandler.h"
#include "Common/Controls/BaseBoard.h"
#include "Meta/Merge/Dialogs/MergeItem.h"

void MergeTabHandler::Created()
{
    _episode = _areas->Item(_episodeId);
    if (_episode) _mergeItems->Show<MergeItem>(ChainOf(*_episode, *_mergeGridData));
}

void MergeTabHandler::Fields(FieldList& f) { f("_mergeItems", _mergeItems); }
