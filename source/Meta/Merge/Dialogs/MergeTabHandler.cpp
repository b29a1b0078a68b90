#include "Meta/Merge/Dialogs/MergeTabHandler.h"
#include "Common/Controls/BaseBoard.h"
#include "Meta/Merge/Dialogs/MergeItem.h"

void MergeTabHandler::Created()
{
    if (const Area* episode = _areas->Item(_opened.EpisodeId))
        _mergeItems->Show<MergeItem>(ChainOf(*episode, *_mergeGridData));
}

void MergeTabHandler::Fields(FieldList& f) { f.FIELDS(_mergeItems); }
