#include "Engine/Draw/Pictures/Atlas.h"
#include "Engine/Draw/SoftPainter.h"
#include <cmath>
#include <gtest/gtest.h>
#include <map>
#include <utility>

// A half clear disc of many slices: a pixel that two of them drew would be darker, one that none drew would be missing.
TEST(SoftPainterTests, NeighboursShareOutTheirPixels)
{
    auto page = std::make_shared<Page>(4, 4);
    std::fill(page->Pixels.Pixels.begin(), page->Pixels.Pixels.end(), ~0u);
    constexpr int Slices = 37, Size = 120;
    std::vector<Vertex> vertices{{{60.3f, 59.7f}, 0x80808080, {0.5f, 0.5f}}};
    std::vector<int> corners;
    for (int i = 0; i < Slices; ++i)
    {
        float angle = float(i) * 6.2831853f / Slices;
        vertices.push_back({{60 + 50 * std::cos(angle), 60 + 50 * std::sin(angle)}, 0x80808080, {0.5f, 0.5f}});
        corners.insert(corners.end(), {0, i + 1, (i + 1) % Slices + 1});
    }
    SoftPainter painter(Size, Size);
    painter.Begin(nullptr, Clear);
    painter.Draw(page, vertices, corners);
    for (int y = 0; y < Size; ++y)
        for (int x = 0; x < Size; ++x)
        {
            float distance = std::hypot(float(x) + 0.5f - 60, float(y) + 0.5f - 60);
            uint32_t pixel = painter.Pixels().Row(y)[x];
            if (distance < 49) ASSERT_EQ(pixel, 0x80808080u) << x << ", " << y;
            else if (distance > 50.1f) ASSERT_EQ(pixel, 0u) << x << ", " << y;
        }
}

TEST(SoftPainterTests, ShapesMayReachFarOutside)
{
    auto page = std::make_shared<Page>(4, 4);
    std::fill(page->Pixels.Pixels.begin(), page->Pixels.Pixels.end(), ~0u);
    std::vector<Vertex> vertices{{{-90000, -80000}, ~0u, {0, 0}}, {{90000, -80000}, ~0u, {1, 0}},
        {{0, 90000}, ~0u, {0, 1}}, {{5, 5}, ~0u, {9, -9}}};
    std::vector<int> corners{0, 1, 2, 0, 3, 3, 1, 3, 2};
    SoftPainter painter(30, 20);
    painter.Begin(nullptr, Clear);
    painter.Draw(page, vertices, corners);
    EXPECT_TRUE(std::all_of(
        painter.Pixels().Pixels.begin(), painter.Pixels().Pixels.end(), [](uint32_t pixel) { return pixel == ~0u; }));
}

TEST(AtlasTests, PatchesNeverOverlapAndIdlePagesServeAgain)
{
    Atlas atlas;
    std::vector<PatchRef> patches;
    auto add = [&](int i) {
        Bitmap bitmap(40 + i * 37 % 300, 40 + i * 53 % 260);
        std::fill(bitmap.Pixels.begin(), bitmap.Pixels.end(), uint32_t(i) | 0xff000000);
        patches.push_back(atlas.Add(bitmap));
    };
    auto isWhole = [&](size_t i) {
        const PixelArea& area = patches[i]->Place;
        const Bitmap& pixels = patches[i]->In->Pixels;
        for (int y = -1; y <= area.Height; ++y)
            for (int x = -1; x <= area.Width; ++x)
            {
                bool inside = x >= 0 && y >= 0 && x < area.Width && y < area.Height;
                if (pixels.Row(area.Y + y)[area.X + x] != (inside ? uint32_t(i) | 0xff000000 : 0)) return false;
            }
        return true;
    };
    for (int i = 0; i < 400; ++i) add(i);
    size_t pages = atlas.Pages();
    EXPECT_GE(pages, 3u);
    for (size_t i = 0; i < patches.size(); ++i) EXPECT_TRUE(isWhole(i)) << i;

    for (int frame = 0; frame < 200; ++frame) atlas.NextFrame();
    for (int i = 400; i < 700; ++i) add(i);
    EXPECT_EQ(atlas.Pages(), pages);
    for (size_t i = 400; i < patches.size(); ++i) EXPECT_TRUE(isWhole(i)) << i;

    // A few patches that stay in use on every page must not make the pages pile up.
    patches.clear();
    for (int i = 0; i < 1500; ++i)
    {
        add(i);
        if (i % 30 != 0) patches.back() = nullptr;
        for (size_t used = 0; used < patches.size(); used += 30) patches[used]->Used = atlas.Frame();
        atlas.NextFrame();
    }
    for (int frame = 0; frame < 60; ++frame) atlas.NextFrame();
    EXPECT_EQ(atlas.Pages(), pages);
    for (size_t i = 0; i < patches.size(); i += 30) EXPECT_TRUE(isWhole(i)) << i;
}

// As a graphics card keeps the pages.
class CardMemory
{
public:
    const Bitmap& Of(const PageRef& page)
    {
        Bitmap& kept = _kept.try_emplace(page, page->Pixels.Width, page->Pixels.Height).first->second;
        for (const PageUpdate& update : std::exchange(page->Updates, {}))
        {
            const Bitmap& from = update.From ? Of(update.From) : update.Pixels;
            for (int y = 0; y < update.Place.Height; ++y)
                std::copy_n(from.Row(update.Part.Y + y) + update.Part.X, update.Place.Width,
                    kept.Row(update.Place.Y + y) + update.Place.X);
        }
        return kept;
    }

private:
    std::map<PageRef, Bitmap> _kept;
};

class AtlasMoveTests : public testing::TestWithParam<bool>
{};
INSTANTIATE_TEST_SUITE_P(InMemoryAndOnCard, AtlasMoveTests, testing::Bool());

TEST_P(AtlasMoveTests, WhatIsStillWantedMovesTogether)
{
    constexpr int Minute = 60 * 60;
    Atlas atlas;
    atlas.KeepPagesOnCard(GetParam());
    CardMemory card;
    std::vector<PatchRef> patches;
    Bitmap bitmap(200, 200);
    for (uint32_t i = 0; i < 400; ++i)
    {
        std::ranges::fill(bitmap.Pixels, i | 0xff000000);
        patches.push_back(atlas.Add(bitmap));
    }
    const size_t pages = atlas.Pages();
    ASSERT_GE(pages, 4u);
    for (int frame = 0; frame < 10 * Minute; ++frame) atlas.NextFrame();
    for (size_t i = 0; i < patches.size(); i += 4) patches[i]->Used = atlas.Frame();

    atlas.SavePages();
    for (int frame = 0; frame < 300; ++frame) atlas.NextFrame();
    EXPECT_LE(atlas.Pages(), pages / 2);
    for (size_t i = 0; i < patches.size(); i += 4)
    {
        ASSERT_TRUE(patches[i]->In) << i;
        const Bitmap& page = GetParam() ? card.Of(patches[i]->In) : patches[i]->In->Pixels;
        const PixelArea& area = patches[i]->Place;
        for (const int side : {0, area.Width - 1})
            EXPECT_EQ(page.Row(area.Y + side)[area.X + side], uint32_t(i) | 0xff000000) << i;
        EXPECT_EQ(page.Row(area.Y - 1)[area.X], 0u) << i;
    }

    atlas.KeepPagesOnCard(!GetParam());  // for another painter all is packed anew
    for (size_t i = 0; i < patches.size(); i += 4) EXPECT_FALSE(patches[i]->In) << i;
}
