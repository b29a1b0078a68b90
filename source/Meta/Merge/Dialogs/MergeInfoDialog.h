#pragma once
#include "Common/Dialogs/AnimatedUI.h"

class AreasCollection;
class BaseBoard;
class MergeGridData;
class MergeItemPicture;
class ProgressBar;
class RowSnap;

// The chain of an episode as a list, opened at the last item that has been reached.
class MergeInfoDialog : public AnimatedUIAsync<MergeInfoDialog>
{
public:
    void ShowDialog(int episodeIndex);

    void Fields(FieldList& f) override;

private:
    Ref<BaseBoard> _rows;
    Ref<RowSnap> _vss;
    Ref<ProgressBar> _progress;
    Ref<MergeItemPicture> _bestItem;
    Service<AreasCollection> _areas;
    Service<MergeGridData> _mergeGridData;
};
