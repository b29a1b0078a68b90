#pragma once
#include "Engine/Scene/Component.h"

class MergeItemPicture;
class Timeline;
struct ChainItem;

// One slot of the EggStrip.
class EggItem : public Component
{
public:
    void UpdateContent(const ChainItem& item);
    double PlayUnlock();  // answers how many seconds that takes

    void Created() override;
    void Fields(FieldList& f) override;

private:
    Ref<MergeItemPicture> _picture;
    Ref<SceneObject> _claimShineObj, _claimBadge, _arrow, _burst;
    Ref<Timeline> _unlockAnim;
    int _index = 0;
};
