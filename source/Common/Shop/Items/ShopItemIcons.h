#pragma once
#include "Engine/Draw/Pictures/Picture.h"
#include "Framework/SDictionary.h"

// The pictures of the catalogue by their icon ids; an authored asset.
struct ShopItemIcons
{
    SDictionary<std::string, PictureRef> Icons;

    PictureRef GetItemIcon(const std::string& id) const  // the first one for an unknown id
    {
        if (PictureRef own = Icons.Or(id, nullptr)) return own;
        return Icons.empty() ? nullptr : Icons.begin()->second;
    }
    void Fields(auto& f) { f("Icons", Icons); }
};
