#pragma once
#include "Engine/Draw/Pictures/Picture.h"
#include <vector>

// The stickers of the chat. A message names one by its place here, so new ones go to the end. A service of the menu.
struct StickerTable
{
    std::vector<PictureRef> Stickers;

    PictureRef GetSticker(int64_t number) const  // none for a number that this version does not know
    {
        return number >= 0 && size_t(number) < Stickers.size() ? Stickers[size_t(number)] : nullptr;
    }
    void Fields(auto& f) { f("Stickers", Stickers); }
};
