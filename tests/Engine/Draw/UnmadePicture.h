#pragma once
#include "Engine/Draw/Pictures/PictureLoader.h"
#include "Engine/Draw/Pictures/Pictures.h"

// One that is never made, however long a frame waits for it.
struct UnmadePicture : Picture
{
    explicit UnmadePicture(Atlas& atlas) : In(atlas) { Size = {8, 8}; }
    Packed Pack(float, PictureLook) const override
    {
        In.Missing.push_back(Pending);
        return {};
    }
    Atlas& In;
    const std::shared_ptr<PendingBitmap> Pending = std::make_shared<PendingBitmap>([] { return Bitmap(8, 8); });
};
