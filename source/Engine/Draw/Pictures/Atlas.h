#pragma once
#include "Engine/Draw/Painter.h"

// Where a packed bitmap lies. Its page is evicted when room runs out; the bitmap must then be packed again.
struct Patch
{
    PageRef In;
    PixelArea Place;
    uint64_t Used = 0;  // the last frame that drew it; 0 before the first
};
using PatchRef = std::shared_ptr<Patch>;

class PendingBitmap;
class PictureLoader;

// Packs pictures and glyphs into a few large pages, so that neighbours are drawn in one call.
class Atlas
{
public:
    static constexpr int PageSize = 2048;
    static constexpr Vector2 WhiteTexel{2, 2};  // of every page: solid shapes fit any neighbour

    Atlas();
    PatchRef Add(const Bitmap& bitmap);  // with a clear pixel around, for smooth edges
    PatchRef AddFramed(Bitmap framed);   // it has that pixel
    PatchRef AddFramed(CompactBitmap framed);
    bool MakeRoomFor(int height);  // so many rows. False: not yet, and what provides them is added to Missing

    // A large bitmap is not copied into a page but becomes one. Any thread may frame it with its clear pixel.
    static bool IsLarge(int width, int height) { return width * height > 128 * 1024; }
    static Bitmap Framed(const Bitmap& bitmap);
    PatchRef Adopt(Bitmap framed) const;
    // For one that is still being made: the patch has no page until AdoptNext has come to it.
    PatchRef AdoptLater(const std::shared_ptr<PendingBitmap>& framed);
    PageRef AdoptNext();  // the page of one that is ready by now, or none

    void KeepPagesOnCard(bool isOnCard);  // by the painter; everything is packed anew when that changes
    int Moves() const { return _moves; }  // to the card and back: what was packed before the latest is lost
    const PageRef& AnyPage();
    void NextFrame();
    void SavePages();  // in the next frames: what is still wanted moves together, and the pages it leaves are freed
    bool IsForgotten(uint64_t used) const { return used + ForgottenFrames < _frame; }  // what was last used then
    uint64_t Frame() const { return _frame; }
    float UsualScale() const { return _usualScale; }  // pixels for a unit of the interface: its pictures fit exactly
    void SetUsualScale(float scale) { _usualScale = scale; }
    size_t Pages() const { return _sheets.size(); }
    bool IsExact = false;                         // every picture is made at once, in its very size: for single frames
    const std::shared_ptr<PictureLoader> Loader;  // makes what is to be packed soon
    std::vector<std::shared_ptr<PendingBitmap>> Missing;  // what was to be drawn in this frame, but is not made yet

private:
    static constexpr uint64_t ForgottenFrames = 5 * 60 * 60;  // about a level: the menu's pictures outlast it
    struct Step                                               // the free room begins below Y
    {
        int X, Y, Width;
    };
    struct Sheet
    {
        PageRef Page;
        std::vector<Step> Skyline;  // empty: the page is given up, and its patches move out
        std::vector<std::weak_ptr<Patch>> Patches;
        int Provided = 0, Ordered = 0;  // rows whose memory is there, and will be once this is ready:
        std::shared_ptr<PendingBitmap> Providing = nullptr;
        int UsedRows() const;
    };
    struct Awaited
    {
        std::weak_ptr<PendingBitmap> Framed;
        std::weak_ptr<Patch> For;
    };
    PatchRef Take(auto framed, auto PageUpdate::*pixels);
    void Write(Page& page, const PixelArea& place, const Bitmap& bitmap) const;
    static std::optional<PixelArea> Room(Sheet& sheet, int width, int height);
    void Begin(Sheet& sheet) const;
    void Clear(Sheet& sheet);
    void Vacate();
    void ProvideRows(Sheet& sheet, int ahead);
    void ProvideNextPage();
    std::shared_ptr<PendingBitmap> OrderMemory(std::function<Bitmap()> provide);
    void GiveClearPixels(Sheet& sheet);
    bool IsIdle(const Sheet& sheet) const;
    int AreaWorthKeeping(const Sheet& sheet) const;
    Sheet& NewSheet(int width, int height);
    PatchRef Reserve(int width, int height);
    PatchRef ReserveIn(Sheet& sheet, const PixelArea& room);

    std::vector<Sheet> _sheets;
    std::vector<Awaited> _awaited;
    std::shared_ptr<PendingBitmap> _nextPixels;  // of the next page, once the newest one fills
    bool _isOnCard = false;
    int _moves = 0;
    uint64_t _frame = 1;
    float _usualScale = 2.0f / 3;
};
