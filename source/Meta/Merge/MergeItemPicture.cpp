#include "Meta/Merge/MergeItemPicture.h"

#include "Engine/Data/Assets.h"
#include "Engine/Interface/Image.h"
#include "Meta/Merge/MergeChain.h"

void MergeItemPicture::Show(const ChainItem& item)
{
    static constexpr Colour Silhouette{0.78f, 0.59f, 0.35f, 1};

    const std::string address = item.Data().Icon.Path();
    _imgItem->Shown = _assets->Load<Picture>(item.IsReached ? address + "+shadow" : address);
    _imgItem->Tint = item.IsReached ? Colour{1, 1, 1, 1} : Colour{0, 0, 0, 1};
    _imgItem->Glow = item.IsReached ? Colour{0, 0, 0, 0} : Silhouette;
    if (!_imgItemBack) return;
    _imgItemBack->Shown = item.Episode->MergeIconBack.GetAsset<Picture>(*_assets);
    _imgItemBack->Owner().SetActive(item.IsReached);
}

void MergeItemPicture::ShowEgg(const Area& episode) { Show({.Episode = &episode, .IsReached = true}); }

void MergeItemPicture::Fields(FieldList& f) { f.FIELDS(_imgItem, _imgItemBack); }
