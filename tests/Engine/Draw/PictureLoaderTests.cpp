#include "Engine/Draw/Pictures/PictureLoader.h"
#include "Stage.h"
#include "UnmadePicture.h"
#include <random>
#include <thread>

TEST(PictureLoaderTests, WhoeverComesFirstMakesABitmapOnce)
{
    std::array<std::atomic<int>, 60> made{};
    PictureLoader loader;
    std::vector<std::shared_ptr<PendingBitmap>> orders;
    for (int i = 0; i < int(made.size()); ++i)
        orders.push_back(loader.Begin([i, &made] {
            ++made[size_t(i)];
            if (i == 7) throw std::runtime_error("no picture");
            return Bitmap(i + 1, 1);
        }));
    for (size_t i = orders.size(); i-- > 30;) EXPECT_EQ(orders[i]->Get().Width, int(i) + 1);
    while (loader.IsBusy()) std::this_thread::yield();
    EXPECT_THROW(orders[7]->Get(), std::runtime_error) << "whoever needs it is told";
    for (size_t i = 0; i < orders.size(); ++i) EXPECT_TRUE(orders[i]->IsReady() && made[i] == 1) << i;
}

TEST(PictureLoaderTests, EndsWithoutWhatNobodyWaitsFor)
{
    std::atomic<int> made = 0;
    std::vector<std::shared_ptr<PendingBitmap>> held;
    {
        PictureLoader loader;
        for (int i = 0; i < 1000; ++i)
            held.push_back(loader.Begin([&made] {
                ++made;
                std::this_thread::sleep_for(std::chrono::milliseconds(1));
                return Bitmap(1, 1);
            }));
    }
    EXPECT_LT(made, 1000);
}

TEST_F(Stage, WhatWillBeShownIsMadeBesideTheFrames)
{
    const auto folder = std::filesystem::temp_directory_path() / ("expected-" + std::to_string(getpid()));
    std::filesystem::create_directories(folder);
    Bitmap red(8, 8);
    std::fill(red.Pixels.begin(), red.Pixels.end(), Red);
    red.SavePng(folder / "red.png");
    Pictures files({folder});

    SceneObject& hidden = Make("Hidden");
    hidden.SetActive(false);
    auto& sprite = hidden.Add<Sprite>();
    sprite.Shown = files.Get("red");
    sprite.Size = {2, 2};
    Pictures_.Packing().IsExact = false;
    Show.Expect(hidden, Show.Main()->View());
    while (files.Packing().Loader->IsBusy()) std::this_thread::yield();
    std::filesystem::remove_all(folder);  // no frame reads it any more

    hidden.SetActive(true);
    sprite.Glow = White;
    Step();  // orders the memory of the first page
    while (files.Packing().Loader->IsBusy()) std::this_thread::yield();
    Step();
    EXPECT_EQ(At({0, 0}), ~0u) << "the picture and its glow";
    sprite.Glow = Clear;
    Step();
    EXPECT_EQ(At({0, 0}), Red);
}

TEST_F(Stage, AFrameWaitsOnlyForPicturesThatAreInSight)
{
    Pictures_.Packing().IsExact = false;
    // The screen ends at 4: whole, half, three pixels, only the shadow, nothing.
    const std::pair<float, bool> cases[] = {{0, true}, {4, true}, {4.7f, false}, {6, false}, {30, false}};
    std::vector<std::shared_ptr<UnmadePicture>> pictures;
    for (const auto& [x, waits] : cases)
        Square(Red, {x, 0, 0}).Shown = pictures.emplace_back(std::make_shared<UnmadePicture>(Pictures_.Packing()));
    Step();
    const PendingBitmaps& missing = Pictures_.Packing().Missing;
    for (size_t i = 0; i < pictures.size(); ++i)
        EXPECT_EQ(std::ranges::count(missing, pictures[i]->Pending) > 0, cases[i].second) << cases[i].first;
}

TEST_F(Stage, PicturesStayInSightWhileTheWindowIsResized)
{
    Bitmap large(800, 800);  // not made again within a frame
    std::fill(large.Pixels.begin(), large.Pixels.end(), Red);
    Square(Red).Shown = Pictures_.From(std::move(large));
    Step();
    Pictures_.Packing().IsExact = false;
    Show.WaitsForPictures = false;
    for (float height = 99; height > 92; --height)
    {
        Show.SetSize({80, height});
        Step();
        EXPECT_EQ(At({0, 0}), Red) << height;
    }
}

TEST_F(Stage, APictureStaysInSightUntilThereIsMemoryForItsNewSize)
{
    Atlas& atlas = Pictures_.Packing();
    Bitmap plain(200, 200);
    std::fill(plain.Pixels.begin(), plain.Pixels.end(), Red);
    Sprite& sprite = Square(Red);
    sprite.Shown = Pictures_.From(std::move(plain));
    Step();
    atlas.IsExact = false;
    Show.WaitsForPictures = false;
    sprite.Size = {6, 6};
    Step(12);  // then the new size is made
    while (atlas.Loader->IsBusy()) std::this_thread::yield();

    std::atomic<bool> isHeldUp = true;
    PendingBitmaps others;
    for (int i = 0; i < 4; ++i)  // as many as it has threads at most
        others.push_back(atlas.Loader->Begin([&isHeldUp] {
            isHeldUp.wait(true);
            return Bitmap();
        }));
    atlas.Loader->Hurry(others, std::chrono::milliseconds(0));
    atlas.Add(Bitmap(2000, 1000));
    Step();
    EXPECT_EQ(At({0, 0}), Red);
    EXPECT_TRUE(Show.MissesPictures());
    isHeldUp = false;
    isHeldUp.notify_all();
    while (atlas.Loader->IsBusy()) std::this_thread::yield();
}

TEST(CompactBitmapTests, GivesBackEveryPixel)
{
    const auto roundTrip = [](const Bitmap& bitmap) {
        const CompactBitmap compact(bitmap);
        Bitmap expanded(3, 200'000);
        compact.ExpandInto(expanded);
        EXPECT_EQ(expanded.Width, bitmap.Width);
        EXPECT_EQ(expanded.Pixels, bitmap.Pixels);
        return compact.Bytes();
    };
    std::mt19937 dice(7);
    for (const uint32_t most : {1, 2, 4, 9, 16, 40, 255})  // what neighbours differ by, in every channel
        for (const uint32_t run : {1, 3, 64, 65, 500})
        {
            Bitmap bitmap(101, 61);
            uint32_t pixel = 0;
            for (size_t i = 0; i < bitmap.Pixels.size(); ++i)
            {
                if (i % run == 0)
                    for (int shift = 0; shift < 32; shift += 8)
                        pixel = (pixel & ~(255u << shift)) | ((pixel >> shift) + dice() % (2 * most + 1) - most & 255)
                                                                 << shift;
                bitmap.Pixels[i] = i % 7 == 0 && i > 101 ? bitmap.Pixels[i - 101] : pixel;
            }
            SCOPED_TRACE(testing::Message() << most << ' ' << run);
            roundTrip(bitmap);
        }
    EXPECT_LT(roundTrip(Bitmap(500, 300)), 3000u) << "a clear one takes hardly anything";
    EXPECT_EQ(roundTrip(Bitmap()), 0u);
}

TEST(AtlasTests, ALargePictureGoesToTheCardAheadAndLeavesNoCopy)
{
    Pictures pictures({});
    Atlas& atlas = pictures.Packing();
    atlas.SetUsualScale(1);
    atlas.KeepPagesOnCard(true);
    constexpr uint32_t Opaque = ~0u;
    Bitmap sheet(600, 400);
    std::fill(sheet.Pixels.begin(), sheet.Pixels.end(), Opaque);
    const PictureRef kept = pictures.From(sheet);
    PictureRef dropped = pictures.From(sheet);
    dropped->Expect(1, PictureLook::Plain);
    kept->Expect(1, PictureLook::Plain);
    while (atlas.Loader->IsBusy()) std::this_thread::yield();
    dropped.reset();

    const PageRef page = atlas.AdoptNext();
    ASSERT_TRUE(page);
    EXPECT_FALSE(atlas.AdoptNext());
    ASSERT_EQ(page->Updates.size(), 1u);
    EXPECT_EQ(page->Updates[0].Pixels.Row(1)[1], Opaque);
    EXPECT_EQ(page->Pixels.Pixels.capacity(), 0u);
    EXPECT_EQ(kept->Pack(1, PictureLook::Plain).Pixels->In, page) << "it is not made again";

    atlas.KeepPagesOnCard(false);
    atlas.IsExact = true;
    EXPECT_EQ(kept->Pack(1, PictureLook::Plain).Pixels->In->Pixels.Row(1)[1], Opaque)
        << "another painter needs it anew";
}

TEST(AtlasTests, ASizeWantedOnlyInPassingIsGivenUp)
{
    Pictures pictures({});
    Atlas& atlas = pictures.Packing();
    atlas.KeepPagesOnCard(true);
    const PictureRef passing = pictures.From(Bitmap(50, 50)), expected = pictures.From(Bitmap(50, 50));
    EXPECT_FALSE(passing->Pack(1, PictureLook::Plain).Pixels) << "it is not made yet";
    expected->Expect(1, PictureLook::Plain);
    while (atlas.Loader->IsBusy()) std::this_thread::yield();
    atlas.Missing.clear();
    for (int frame = 0; frame < 6 * 60 * 60; ++frame) atlas.NextFrame();
    for (const PictureRef& picture : {passing, expected}) picture->ReleaseUnseen();
    EXPECT_FALSE(passing->Pack(1, PictureLook::Plain).Pixels) << "it has to be made again";
    EXPECT_TRUE(expected->Pack(1, PictureLook::Plain).Pixels);
}
