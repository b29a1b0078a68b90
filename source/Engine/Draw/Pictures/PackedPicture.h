#pragma once
#include "Engine/Draw/Pictures/Picture.h"
#include "Engine/Draw/Pictures/PictureLoader.h"

// Keeps the sizes in which it has been drawn, each packed on its own.
class PackedPicture : public Picture
{
public:
    explicit PackedPicture(std::shared_ptr<Atlas> atlas) : _atlas(std::move(atlas)) {}
    Packed Pack(float pixelsPerUnit, PictureLook look) const override;
    void Expect(float pixelsPerUnit, PictureLook look) const override;
    void ReleaseUnseen() const override;

    using Source = std::function<Bitmap(int width, int height)>;
    virtual Source Drawing() const = 0;  // makes its pixels without needing this picture: any thread may call it

protected:
    struct Shadow
    {
        Vector2 Offset;  // in units, as the blur
        float Blur = 0;
        Colour Tone = Clear;
        float Outset() const;
    };
    virtual float Largest() const = 0;  // texels for a unit
    Shadow _shadow;

private:
    // The picture at one size and in one look, with everything needed to make its pixels.
    struct Cut
    {
        PictureLook Look;
        float Scale;
        int Width, Height, Outset;
        Shadow Under;
        // A tall picture counts as large too: copying it into a page would write to as many rows of fresh memory in one
        // frame.
        bool IsLarge() const { return Atlas::IsLarge(Width, Height) || Height > Atlas::PageSize / 3; }
        Bitmap Make(const Source& drawing) const;  // framed
        Bitmap Surrounded(const Bitmap& bitmap) const;
    };
    struct Level
    {
        float Scale;  // texels for a unit
        PictureLook Look;
        PatchRef Pixels = nullptr;
        int Outset = 0;
        std::shared_ptr<PendingBitmap> Pending = nullptr;
        uint64_t Asked = 0;  // the frame
        int Frames = 0;      // in a row that asked before it was made
        bool IsPacked() const { return Pixels && Pixels->In; }
        bool WasShown() const { return IsPacked() && Pixels->Used > 0; }
        bool IsAvailable() const { return IsPacked() || (Pending && Pending->IsReady()); }
    };
    Level& At(float pixelsPerUnit, PictureLook look) const;
    void KeepSizesInSight() const;
    Level* Nearest(const Level& wanted, bool (Level::*isUsable)() const = &Level::IsAvailable) const;
    Cut CutOf(Level& level) const;
    bool PrepareToPack(Level& level) const;
    void Begin(Level& level) const;
    void Make(Level& level) const;

    std::shared_ptr<Atlas> _atlas;
    mutable std::vector<Level> _levels;
    mutable float _usual = 0;
    mutable int _moves = 0;  // of the atlas, when these were packed
};
