#pragma once
#include "Engine/Draw/Picture.h"

// Keeps the sizes in which it has been drawn, each packed on its own.
class PackedPicture : public Picture
{
public:
    explicit PackedPicture(std::shared_ptr<Atlas> atlas) : _atlas(std::move(atlas)) {}
    Packed Pack(float pixelsPerUnit, PictureLook look) const override;

protected:
    struct Shadow
    {
        Vector2 Offset;  // in units, as the blur
        float Blur = 0;
        Colour Tone = Clear;
        float Outset() const;
    };
    virtual float Largest() const = 0;  // texels for a unit
    virtual Bitmap Render(int width, int height) const = 0;
    Shadow _shadow;

private:
    struct Level
    {
        int Step;
        PictureLook Look;
        PatchRef Pixels = nullptr;
        float Scale = 1;
        int Outset = 0;
        uint64_t Asked = 0;  // the frame
        int Frames = 0;      // in a row that asked before it was made
        bool IsPacked() const { return Pixels && Pixels->In; }
    };
    Level& At(int step, PictureLook look) const;
    Level* Nearest(int step, PictureLook look) const;
    void Make(Level& level) const;
    Bitmap Surrounded(const Bitmap& bitmap, const Level& level) const;

    std::shared_ptr<Atlas> _atlas;
    mutable std::vector<Level> _levels;
    mutable float _usual = 0;
};
