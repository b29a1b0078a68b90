#pragma once
#include "Engine/Scene/Component.h"

class Assets;
class Image;
struct Area;
struct ChainItem;

// An item of a chain on the tile of its episode; one that has not been reached is a silhouette.
class MergeItemPicture : public Component
{
public:
    void Show(const ChainItem& item);
    void ShowEgg(const Area& episode);  // the item that an egg becomes

    void Fields(FieldList& f) override;

private:
    Ref<Image> _imgItem;
    Ref<Image> _imgItemBack;  // optional
    Service<Assets> _assets;
};
