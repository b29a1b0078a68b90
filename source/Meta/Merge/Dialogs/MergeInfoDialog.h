#pragma once
#include "Common/Dialogs/AnimatedUI.h"

class AreasCollection;
class MergeGridData;
class MergeItemPicture;
class ProgressBar;
class RowList;
class ScrollView;

// The chain of an episode as a list, opened at the last item that has been reached.
class MergeInfoDialog : public AnimatedUIAsync<MergeInfoDialog>
{
public:
    Task<> ShowDialog(int episodeIndex);

    void Fields(FieldList& f) override;

private:
    Ref<RowList> _rows;
    Ref<ScrollView> _view;
    Ref<ProgressBar> _progress;
    Ref<MergeItemPicture> _bestItem;
    Service<AreasCollection> _areas;
    Service<MergeGridData> _mergeGridData;
};
