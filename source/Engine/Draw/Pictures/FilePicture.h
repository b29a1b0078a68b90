#pragma once
#include "Engine/Draw/Pictures/PackedPicture.h"
#include <filesystem>

// An SVG or a bitmap, read again for every size in which it is packed.
class FilePicture : public PackedPicture
{
public:
    FilePicture(std::shared_ptr<Atlas> atlas, std::filesystem::path file, bool castsShadow, bool hasContour);

private:
    void ReadTag();
    Vector2 BitmapSize() const;
    float Largest() const override;
    Source Drawing() const override;

    std::filesystem::path _file;
    bool _isSvg, _hasContour;
    float _largest = 0;  // texels for a unit, when the SVG says so
};
