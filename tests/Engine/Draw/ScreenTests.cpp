#include "Engine/Base/Log.h"
#include "Stage.h"

namespace
{
class Veil : public DrawGroup  // halves the opacity, or puts all below on the screen itself
{
public:
    bool IsCanvas = false;
    void Enter(DrawState& state, const Placement&) const override
    {
        IsCanvas ? void(state.OnScreen = true) : void(state.Opacity *= 0.5f);
    }
};

class Wall : public Renderer
{
public:
    Bounds Covered{{-9, -9}, {9, 9}};
    int Drawn = 0;
    void Draw(Brush&) override { ++Drawn; }
    Bounds LocalExtent() const override { return Covered; }
    bool IsSolid() const override { return true; }
};

class Strip : public Renderer
{
public:
    PictureRef Shown;
    Bounds Place;
    PictureStyle Style;
    void Draw(Brush& brush) override { brush.Show(*Shown, Place, Style); }
    Bounds LocalExtent() const override { return Place; }
};
}  // namespace

TEST_F(Stage, WhatAWallHidesIsNotDrawn)
{
    Project->Get<ComponentTypes>().Add<Wall>();
    Wall &back = Make("Back").Add<Wall>(), &front = Make("Front").Add<Wall>();
    Step();
    EXPECT_EQ(back.Drawn, 0);
    EXPECT_EQ(front.Drawn, 1);
    front.Covered.Max.X = 3;
    Step();
    EXPECT_EQ(back.Drawn, 1);
}

TEST_F(Stage, AnEndlessPictureGoesOnToTheEdgesOfTheScreen)
{
    Project->Get<ComponentTypes>().Add<Strip>();
    Bitmap halves(64, 64);
    for (size_t i = 0; i < halves.Pixels.size(); ++i) halves.Pixels[i] = i % 64 < 32 ? Red : Green;
    auto& strip = Make("Strip").Add<Strip>();
    strip.Shown = Pictures_.From(std::move(halves));
    strip.Style = {.BorderScale = 1 / 32.0f, .Endless = true};

    struct Case
    {
        const char* What;
        DrawMode Mode;
        float Left;
        const char* Seen;  // a letter for each unit of the screen
    };
    for (const Case& c :
        {Case{"mirrored", DrawMode::Simple, -1, "GGRRGGRR"}, Case{"in tiles", DrawMode::Tiled, -1, "GRGRGRGR"},
            Case{"from its left end", DrawMode::Tiled, 0, "    RGRG"},
            Case{"from its right end", DrawMode::Simple, -2, "GRRG    "}})
    {
        strip.Style.Mode = c.Mode;
        strip.Place = {{c.Left, -1}, {c.Left + 2, 1}};
        Step();
        std::string seen;
        for (float x = -3.5f; x < 4; ++x) seen += At({x, 0}) == Red ? 'R' : At({x, 0}) == Green ? 'G' : ' ';
        EXPECT_EQ(seen, c.Seen) << c.What;
    }
}

TEST_F(Stage, WhatCoversWhat)
{
    struct Case
    {
        const char* What;
        const char* LayerA;
        int OrderA;
        float DepthA;
        const char* LayerB;
        int OrderB;
        float DepthB;
        bool FirstCovers;
    };
    for (const Case& c : {Case{"the tree", "", 0, 0, "", 0, 0, false}, Case{"depth", "", 0, -1, "", 0, 0, true},
             Case{"far", "", 0, 3, "", 0, -3, false}, Case{"order before depth", "", 1, 5, "", 0, -5, true},
             Case{"negative order", "", 0, 0, "", -1, 0, true},
             Case{"layer before order", "Sky", -9, 0, "Board", 9, 0, true}})
    {
        Sprite &a = Square(Red, {0, 0, c.DepthA}), &b = Square(Green, {0, 0, c.DepthB});
        a.Layer = c.LayerA, a.Order = c.OrderA, b.Layer = c.LayerB, b.Order = c.OrderB;
        Step();
        EXPECT_EQ(At({}), c.FirstCovers ? Red : Green) << c.What;
        a.Owner().DestroyNow();
        b.Owner().DestroyNow();
    }
}

TEST_F(Stage, GroupsMasksAndCanvases)
{
    Project->Get<ComponentTypes>().Add<Veil>();
    SceneObject& group = Make("Group");
    group.Add<Veil>();
    Square(Red, {-2, 0}, &group);
    Square(Red, {-2, 2}).Owner().Add<Veil>();
    Sprite& masked = Square(Green, {2, 0});
    masked.Masks = MaskMode::Outside;
    Make("Mask", {1.5f, 0}).Add<Mask>();
    SceneObject& canvas = Make("Canvas");
    canvas.Add<Veil>().IsCanvas = true;
    Sprite& above = Square(Blue, {8, 8}, &canvas);  // pixels
    above.Size = {10, 10};
    above.Order = -100;
    Square(Red, {-3.2f, -4.2f}).Layer = "Sky";  // lies on the same pixels
    Step();
    EXPECT_NEAR(int(At({-2, 0}) & 255), 128, 2);
    EXPECT_NEAR(int(At({-2, 2}) & 255), 128, 2) << "a group also fades the picture that its object had before it";
    EXPECT_EQ(At({1.5f, 0}), Black_);
    EXPECT_EQ(At({1.5f, 0.8f}), Green);
    EXPECT_EQ(At({2.5f, 0}), Green);
    EXPECT_EQ(Painter.Pixels().Row(100 - 8)[8], Blue);
    EXPECT_LE(Show.DrawCalls(), 2);

    group.SetActive(false);
    Step();
    EXPECT_EQ(At({-2, 0}), Black_);
}

TEST_F(Stage, CamerasDrawIntoPicturesAndWavesPass)
{
    Square(Red, {100, 0});
    Square(Green, {0, 2});
    PictureRef picture = Show.NewPicture(40, 40);
    SceneObject& eye = Make("Eye", {100, 0});
    eye.Add<Camera>().HalfHeight = 2;
    eye.Get<Camera>().DrawInto(picture);
    Sprite& image = Make("Image", {0, -2}).Add<Sprite>();
    image.Shown = picture;
    image.Size = {4, 4};
    Step();
    EXPECT_EQ(At({0, -2}), Red);
    EXPECT_EQ(At({-1.5f, -2}), Black_);
    Bitmap still = Painter.Pixels();

    Show.Wave({40, 60});
    Step(5);
    EXPECT_NE(Painter.Pixels().Pixels, still.Pixels);
    Step(60);
    EXPECT_EQ(Painter.Pixels().Pixels, still.Pixels);

    std::string noise = "\x89PNG\r\n\x1a\n and then nothing that belongs there";
    EXPECT_EQ(Show.Decode(std::as_bytes(std::span(noise))), nullptr);
}
