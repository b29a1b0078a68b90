#pragma once

#include "Common/Dialogs/AnimatedUI.h"

class AreasCollection;
class DynamicTexts;
class MergeGridData;
class MergeItemPicture;
class ProgressBar;
class RowList;
class Scrivo;
class ScrollView;
struct ChainItem;

// One row of the MergeInfoDialog.
class MergeInfoItem : public Component
{
public:
    void UpdateContent(const ChainItem& item);

    void Init(DynamicTexts& texts) { _texts = &texts; }
    void Fields(FieldList& f) override;

private:
    Ref<MergeItemPicture> _imgItemPic;
    Ref<Scrivo> _txtItemName, _txtItemDesc, _txtCurrentNo, _txtOtherNo;
    Ref<SceneObject> _linesObj, _leftCurrentPanel, _leftOtherPanel;
    DynamicTexts* _texts = nullptr;
};

// The chain of an episode as a list, opened at the last item that has been reached.
class MergeInfoDialog : public AnimatedUIAsync<MergeInfoDialog>
{
public:
    Task<> ShowDialog(int episodeIndex);

    void Init(AreasCollection& areas, MergeGridData& mergeGridData);
    void Fields(FieldList& f) override;

private:
    Ref<RowList> _rows;
    Ref<ScrollView> _view;
    Ref<ProgressBar> _progress;
    Ref<MergeItemPicture> _bestItem;
    AreasCollection* _areas = nullptr;
    MergeGridData* _mergeGridData = nullptr;
};
