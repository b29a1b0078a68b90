#pragma once
#include "Engine/Draw/Brush.h"
#include "Engine/Draw/Camera.h"
#include "Engine/Draw/Pictures/Pictures.h"

// What is drawn, in which order and where: a service of the project's scope. Places are pixels from the lower left.
class Screen : public Object
{
public:
    Screen(FrameLoop& loop, SceneTree& tree, Pictures& pictures, std::vector<std::string> layers);

    Vector2 Size() const { return _size; }
    void SetSize(Vector2 pixels);
    Bounds SafeArea() const { return {{0, _bottomMargin}, _size - Vector2{0, _topMargin}}; }  // free of notches
    void SetMargins(float top, float bottom)  // what notches and rounded corners take, in pixels
    {
        _topMargin = top;
        _bottomMargin = bottom;
    }
    float PixelsPerCentimetre() const { return _density > 0 ? _density : std::min(_size.X / 6.5f, _size.Y / 11.5f); }
    void SetPixelsPerCentimetre(float density) { _density = density; }
    void DrawWith(Painter* painter);  // none: the game runs without drawing
    bool IsDrawn() const { return _painter; }
    bool DrawsFrames = true;       // off: only when Draw is called
    bool WaitsForPictures = true;  // a moment at most; off: not at all, as behind a splash
    bool MissesPictures() const;   // the last frame came before all of its pictures were made
    void Draw();
    // Makes the pictures of what will soon be shown, beside the frames. The view turns its world places into pixels.
    void Expect(const SceneObject& object, const Placement& view);

    Camera* Main() const;                                 // the first that draws to the screen
    void Wave(Vector2 pixel);                             // a ripple runs over the screen from here
    PictureRef Decode(std::span<const std::byte> bytes);  // none when it is no picture
    PictureRef NewPicture(int width, int height);         // for a camera to draw into

    // One thing that is seen, in drawing order: the last covers the others.
    struct Item
    {
        Renderer* Of;
        Placement Place;  // local places to pixels
        float Opacity;
        Bounds Clip;  // in pixels
    };
    const std::vector<Item>& Arrange();  // as things stand now

    int DrawCalls() const { return _drawCalls; }  // of the last frame

private:
    friend class Camera;
    void Add(Camera& camera);
    void Remove(Camera& camera) { std::erase(_cameras, &camera); }

    struct Seen
    {
        Renderer* Of;
        const Camera* Through;
        bool OnScreen;
        float Opacity;
        Bounds Clip;
    };
    struct Rank
    {
        uint64_t Key;
        uint32_t Place;
        auto operator<=>(const Rank&) const = default;
    };
    void Collect(const SceneObject& object, const DrawState& state, const Placement* view);
    void AddSeen(Renderer& renderer, const DrawState& state);
    uint64_t LayerOf(const std::string& name);
    void Look(const Camera* through, bool intoPicture);  // no camera: screen space
    void ListItems(Vector2 size);
    void DrawItems(const PageRef& target, Vector2 size, const Colour& background);
    void DrawWaves(const PageRef& from);

    FrameLoop& _loop;
    SceneTree& _tree;
    Pictures& _pictures;
    Painter* _painter = nullptr;
    std::vector<std::string> _layers;
    Vector2 _size{720, 1280};
    float _density = 0, _topMargin = 0, _bottomMargin = 0;
    std::vector<Camera*> _cameras;  // in their order
    int _drawCalls = 0;

    std::vector<Seen> _seen;  // in tree order
    std::vector<Rank> _ranks;
    std::vector<Item> _items;
    std::vector<Bounds> _masks, _worldMasks;
    DrawList _list;
    Brush _brush;

    struct Ripple
    {
        Vector2 From;
        double Begun;
    };
    std::vector<Ripple> _ripples;
    PageRef _waveSource;  // the screen, while waves bend it
};
