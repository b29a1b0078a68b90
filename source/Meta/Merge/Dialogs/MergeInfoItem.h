#pragma once
#include "Engine/Data/Fields.h"
#include "Engine/Scene/SceneObject.h"

class DynamicTexts;
class MergeItemPicture;
class Scrivo;
struct ChainItem;

// One row of the MergeInfoDialog.
class MergeInfoItem : public Component
{
public:
    void UpdateContent(const ChainItem& item);

    void Fields(FieldList& f) override;

private:
    Ref<MergeItemPicture> _imgItemPic;
    Ref<Scrivo> _txtItemName, _txtItemDesc, _txtCurrentNo, _txtOtherNo;
    Ref<SceneObject> _linesObj, _leftCurrentPanel, _leftOtherPanel;
    Service<DynamicTexts> _texts;
};
