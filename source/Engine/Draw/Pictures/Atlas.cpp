#include "Engine/Draw/Pictures/Atlas.h"
#include "Engine/Draw/Pictures/PictureLoader.h"
#include <utility>

namespace
{
constexpr size_t UsualPages = 3;  // beyond them idle pages are used again
constexpr uint64_t IdleFrames = 120;
constexpr int RowsAhead = 512, RowsAtOnce = 256;  // 2 MB: one huge page, much quicker to write to than small ones
constexpr int PixelsMovedAtOnce = 32 * 1024;
constexpr int WhiteRows = 5;  // with the clear pixel around them

// Onto another page, inside the clear pixel of its new room.
void MovePatch(Patch& patch, const PageRef& page, const PixelArea& room, bool isOnCard)
{
    const PixelArea from = patch.Place;
    if (isOnCard) page->Updates.push_back({.Place = room, .From = patch.In, .Part = from.Framed()});
    else
        for (int y = 0; y < from.Height; ++y)
            std::copy_n(
                patch.In->Pixels.Row(from.Y + y) + from.X, from.Width, page->Pixels.Row(room.Y + 1 + y) + room.X + 1);
    patch.In = page;
    patch.Place = {room.X + 1, room.Y + 1, from.Width, from.Height};
}
}  // namespace

Atlas::Atlas() : Loader(std::make_shared<PictureLoader>()) {}

void Atlas::NextFrame()
{
    ++_frame;
    if (_sheets.empty()) return;
    Vacate();
    if (_isOnCard) return;
    ProvideRows(_sheets.back(), RowsAhead);
    // With all usual pages in use, the newest may be idle, and then be begun anew, before it is full.
    if (_sheets.size() >= UsualPages || _sheets.back().UsedRows() > PageSize / 2) ProvideNextPage();
}

int Atlas::Sheet::UsedRows() const
{
    int used = 0;
    for (const Step& step : Skyline) used = std::max(used, step.Y);
    return used;
}

// Memory is dearest when it is first written to: the loader takes that of the next rows before they are needed.
void Atlas::ProvideRows(Sheet& sheet, int ahead)
{
    if (sheet.Providing && !sheet.Providing->IsReady()) return;
    if (std::exchange(sheet.Providing, nullptr)) sheet.Provided = sheet.Ordered;

    Bitmap& pixels = sheet.Page->Pixels;
    const int wanted = std::min(sheet.UsedRows() + ahead, pixels.Height);
    if (sheet.Provided >= wanted) return;
    sheet.Ordered = std::min((wanted + RowsAtOnce - 1) / RowsAtOnce * RowsAtOnce, pixels.Height);
    const std::span<uint32_t> rows(
        pixels.Row(sheet.Provided), size_t(sheet.Ordered - sheet.Provided) * size_t(pixels.Width));
    sheet.Providing = OrderMemory([rows] {
        ProvideZeroed(rows.data(), rows.size_bytes());
        return Bitmap();
    });
}

static Bitmap ClearPage()
{
    Bitmap page(Atlas::PageSize, Atlas::PageSize);
    ProvideZeroed(page.Pixels.data(), RowsAhead * Atlas::PageSize * sizeof(uint32_t));
    return page;
}

void Atlas::ProvideNextPage()
{
    if (!_nextPixels) _nextPixels = OrderMemory(ClearPage);
}

std::shared_ptr<PendingBitmap> Atlas::OrderMemory(std::function<Bitmap()> provide)
{
    auto order = Loader->Begin(std::move(provide));
    Loader->Hurry({order}, std::chrono::milliseconds(0));
    return order;
}

bool Atlas::MakeRoomFor(int height)
{
    if (_isOnCard) return true;
    Sheet& newest = _sheets.empty() ? NewSheet(PageSize, PageSize) : _sheets.back();
    const int end = newest.UsedRows() + height + 2;
    const bool needsPage = end > newest.Page->Pixels.Height;
    if (needsPage) ProvideNextPage();
    else ProvideRows(newest, std::max(RowsAhead, height + 2));
    if (needsPage ? _nextPixels->IsReady() : end <= newest.Provided) return true;
    Missing.push_back(needsPage ? _nextPixels : newest.Providing);
    return false;
}

void Atlas::GiveClearPixels(Sheet& sheet)
{
    const auto next = std::exchange(_nextPixels, nullptr);
    Loader->Discard(std::exchange(sheet.Page->Pixels, next ? std::move(next->Get()) : ClearPage()));
    sheet.Provided = RowsAhead;
    sheet.Providing = nullptr;
}

// Moves a few patches from a page that is given up to the newest one. What finds no room is packed anew when wanted.
void Atlas::Vacate()
{
    const auto old = std::ranges::find_if(_sheets, [](const Sheet& sheet) { return sheet.Skyline.empty(); });
    if (old == _sheets.end()) return;
    Sheet& newest = _sheets.back();
    for (int moved = 0; moved < PixelsMovedAtOnce && !old->Patches.empty(); old->Patches.pop_back())
    {
        const PatchRef patch = old->Patches.back().lock();
        if (!patch) continue;
        const int width = patch->Place.Width + 2, height = patch->Place.Height + 2;
        if (const auto room = !IsForgotten(patch->Used) ? Room(newest, width, height) : std::nullopt)
        {
            MovePatch(*patch, newest.Page, *room, _isOnCard);
            newest.Patches.push_back(patch);
            moved += width * height;
        }
        else patch->In = nullptr;
    }
    if (old->Patches.empty()) _sheets.erase(old);
}

// The emptiest pages go, as long as the newest one has room for what they keep. When it has none, a fresh page may take
// in two.
void Atlas::SavePages()
{
    if (_sheets.empty()) return;
    for (Sheet& sheet : _sheets) std::erase_if(sheet.Patches, [](const auto& patch) { return patch.expired(); });
    constexpr int FullPage = PageSize * PageSize * 3 / 4;  // the rest is lost between the patches
    const auto kept = [this] {
        std::vector<std::pair<int, size_t>> areas;
        for (size_t i = 0; i + 1 < _sheets.size(); ++i) areas.emplace_back(AreaWorthKeeping(_sheets[i]), i);
        std::ranges::sort(areas);
        return areas;
    };
    const auto room = [this] { return FullPage - _sheets.back().UsedRows() * PageSize * 3 / 4; };

    auto areas = kept();
    if (areas.size() > 1 && areas[0].first > room() && areas[0].first + areas[1].first < FullPage)
    {
        NewSheet(PageSize, PageSize);
        areas = kept();
    }
    int left = room();
    for (const auto& [area, index] : areas)
        if ((left -= area) >= 0) _sheets[index].Skyline.clear();
}

PatchRef Atlas::Reserve(int width, int height)
{
    width += 2, height += 2;
    if (width > PageSize - WhiteRows || height > PageSize - WhiteRows)
    {
        Sheet& own = NewSheet(width, height + WhiteRows);
        return ReserveIn(own, {0, WhiteRows, width, height});
    }
    // Idle pages get nothing more, so that they stay idle until they are needed anew.
    Sheet* idle = nullptr;
    for (Sheet& sheet : _sheets)
    {
        bool isUsual = sheet.Page->Pixels.Width == PageSize && sheet.Page->Pixels.Height == PageSize;
        if (isUsual && _sheets.size() >= UsualPages && IsIdle(sheet)) idle = &sheet;
        else if (auto room = Room(sheet, width, height)) return ReserveIn(sheet, *room);
    }
    if (idle)
    {
        Clear(*idle);
        Sheet& newest = _sheets.back();
        if (idle != &newest) std::swap(*idle, newest);  // NextFrame looks after the last
        return ReserveIn(newest, *Room(newest, width, height));
    }

    // One letter keeps a page from being idle, so pages would pile up for as long as the game runs. The new page takes
    // the place of the emptiest one, and what is still wanted there moves over in the next frames.
    const auto keptOn = [this](const Sheet& sheet) { return AreaWorthKeeping(sheet); };
    const auto emptiest = std::ranges::min_element(_sheets, {}, keptOn);
    if (_sheets.size() >= UsualPages && keptOn(*emptiest) < PageSize * PageSize * 2 / 3) emptiest->Skyline.clear();
    Sheet& sheet = NewSheet(PageSize, PageSize);
    return ReserveIn(sheet, *Room(sheet, width, height));
}

PatchRef Atlas::Add(const Bitmap& bitmap)
{
    PatchRef patch = Reserve(bitmap.Width, bitmap.Height);
    Write(*patch->In, patch->Place, bitmap);
    return patch;
}

// Without a copy: large blocks that come and go leave holes in the heap of the frames.
PatchRef Atlas::Take(auto framed, auto PageUpdate::*pixels)
{
    PatchRef patch = Reserve(framed.Width - 2, framed.Height - 2);
    const PixelArea place = patch->Place.Framed();
    if (_isOnCard) patch->In->Updates.emplace_back(PageUpdate{.Place = place}).*pixels = std::move(framed);
    else framed.CopyTo(patch->In->Pixels, place.X, place.Y);
    return patch;
}

PatchRef Atlas::AddFramed(Bitmap framed) { return Take(std::move(framed), &PageUpdate::Pixels); }
PatchRef Atlas::AddFramed(CompactBitmap framed) { return Take(std::move(framed), &PageUpdate::Compact); }

void Atlas::Write(Page& page, const PixelArea& place, const Bitmap& bitmap) const
{
    if (!_isOnCard) return bitmap.CopyTo(page.Pixels, place.X, place.Y);
    Bitmap framed(bitmap.Width + 2, bitmap.Height + 2);
    bitmap.CopyTo(framed, 1, 1);
    page.Updates.push_back({.Place = place.Framed(), .Pixels = std::move(framed)});
}

Bitmap Atlas::Framed(const Bitmap& bitmap)
{
    Bitmap framed(bitmap.Width + 2, bitmap.Height + 2);
    ProvideZeroed(framed.Pixels.data(), framed.Pixels.size() * sizeof(uint32_t));
    bitmap.CopyTo(framed, 1, 1);
    return framed;
}

PatchRef Atlas::Adopt(Bitmap framed) const
{
    auto page = std::make_shared<Page>(0, 0);
    page->IsFinal = true;
    page->Discard = [loader = Loader](Bitmap spent) { loader->Discard(std::move(spent)); };
    const PixelArea place{1, 1, framed.Width - 2, framed.Height - 2};
    if (_isOnCard)
    {
        page->Pixels.Width = framed.Width, page->Pixels.Height = framed.Height;
        page->Updates.push_back({.Place = {0, 0, framed.Width, framed.Height}, .Pixels = std::move(framed)});
    }
    else page->Pixels = std::move(framed);
    return std::make_shared<Patch>(std::move(page), place, _frame);
}

PatchRef Atlas::AdoptLater(const std::shared_ptr<PendingBitmap>& framed)
{
    auto patch = std::make_shared<Patch>();
    _awaited.push_back({framed, patch});
    return patch;
}

PageRef Atlas::AdoptNext()
{
    std::erase_if(_awaited, [](const Awaited& one) { return one.For.expired(); });
    for (auto one = _awaited.begin(); one != _awaited.end(); ++one)
    {
        const auto framed = one->Framed.lock();
        if (!framed || !framed->IsReady() || framed->HasFailed()) continue;
        const PatchRef patch = one->For.lock();
        *patch = *Adopt(std::move(framed->Get()));
        patch->Used = 0;
        _awaited.erase(one);
        return patch->In;
    }
    return nullptr;
}

const PageRef& Atlas::AnyPage() { return (_sheets.empty() ? NewSheet(PageSize, PageSize) : _sheets.front()).Page; }

// The highest place along the skyline that is wide enough.
std::optional<PixelArea> Atlas::Room(Sheet& sheet, int width, int height)
{
    auto& line = sheet.Skyline;
    size_t best = line.size();
    int bestY = sheet.Page->Pixels.Height - height + 1;
    for (size_t i = 0; i < line.size() && line[i].X + width <= sheet.Page->Pixels.Width; ++i)
    {
        int y = 0;
        for (size_t j = i; j < line.size() && line[j].X < line[i].X + width; ++j) y = std::max(y, line[j].Y);
        if (y < bestY) best = i, bestY = y;
    }
    if (best == line.size()) return std::nullopt;

    PixelArea room{line[best].X, bestY, width, height};
    int end = room.X + width;
    size_t last = best;
    while (last < line.size() && line[last].X + line[last].Width <= end) ++last;
    if (last < line.size()) line[last].Width -= end - line[last].X, line[last].X = end;
    line.erase(line.begin() + long(best), line.begin() + long(last));
    line.insert(line.begin() + long(best), {room.X, bestY + height, width});
    return room;
}

void Atlas::Begin(Sheet& sheet) const
{
    sheet.Skyline = {{0, WhiteRows, sheet.Page->Pixels.Width}};
    constexpr int Side = WhiteRows - 2;
    Bitmap white(Side, Side);
    std::ranges::fill(white.Pixels, ~0u);
    Write(*sheet.Page, {1, 1, Side, Side}, white);
}

static PageRef PageWithWhite(int width, int height)
{
    auto page = std::make_shared<Page>(width, height);
    page->HasWhite = true;
    return page;
}

static void GiveUp(std::vector<std::weak_ptr<Patch>>& patches)
{
    for (const auto& patch : patches)
        if (const PatchRef held = patch.lock()) held->In = nullptr;
    patches.clear();
}

void Atlas::KeepPagesOnCard(bool isOnCard)
{
    if (std::exchange(_isOnCard, isOnCard) == isOnCard) return;
    ++_moves;
    for (Sheet& sheet : _sheets) GiveUp(sheet.Patches);
    _sheets.clear();
}

void Atlas::Clear(Sheet& sheet)
{
    GiveUp(sheet.Patches);
    if (_isOnCard) sheet.Page = PageWithWhite(PageSize, PageSize);  // parts of the old one may still have to be copied
    else GiveClearPixels(sheet);  // filling the old ones would take all their memory in one frame
    Begin(sheet);
}

bool Atlas::IsIdle(const Sheet& sheet) const
{
    return std::none_of(sheet.Patches.begin(), sheet.Patches.end(), [&](auto& patch) {
        auto held = patch.lock();
        return held && held->Used + IdleFrames > _frame;
    });
}

int Atlas::AreaWorthKeeping(const Sheet& sheet) const
{
    int area = 0;
    for (const auto& patch : sheet.Patches)
        if (const PatchRef held = patch.lock(); held && !IsForgotten(held->Used))
            area += (held->Place.Width + 2) * (held->Place.Height + 2);
    return area;
}

Atlas::Sheet& Atlas::NewSheet(int width, int height)
{
    std::erase_if(_sheets, [&](const Sheet& sheet) { return sheet.Page->Pixels.Width != PageSize && IsIdle(sheet); });
    Sheet& sheet = _sheets.emplace_back(PageWithWhite(width, height));
    if (!_isOnCard && width == PageSize && height == PageSize) GiveClearPixels(sheet);
    Begin(sheet);
    return sheet;
}

PatchRef Atlas::ReserveIn(Sheet& sheet, const PixelArea& room)
{
    const PixelArea inner{room.X + 1, room.Y + 1, room.Width - 2, room.Height - 2};
    auto patch = std::make_shared<Patch>(sheet.Page, inner, _frame);
    sheet.Patches.push_back(patch);
    return patch;
}
