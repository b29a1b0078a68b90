#include "Engine/Draw/Pictures/PictureLoader.h"
#include "Stage.h"
#include <thread>

TEST(WorkshopTests, WhoeverComesFirstMakesABitmapOnce)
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
    EXPECT_FALSE(orders[7]->IsReady());
    EXPECT_THROW(orders[7]->Get(), std::runtime_error) << "whoever needs it is told";
    for (size_t i = 0; i < orders.size(); ++i)
        if (i != 7) EXPECT_TRUE(orders[i]->IsReady() && made[i] == 1) << i;
}

TEST(WorkshopTests, EndsWithoutWhatNobodyWaitsFor)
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
    Step();
    EXPECT_EQ(At({0, 0}), ~0u) << "the picture and its glow";
    sprite.Glow = Clear;
    Step();
    EXPECT_EQ(At({0, 0}), Red);
}
