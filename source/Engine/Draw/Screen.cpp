#include "Engine/Draw/Screen.h"
#include "Engine/Draw/Pictures/PictureLoader.h"
#include <bit>
#include <numbers>

namespace
{
constexpr double RippleTime = 0.6;  // seconds
constexpr float Pi = std::numbers::pi_v<float>;

// A renderer that fails is logged, and the others are still drawn.
void Guarded(auto&& draw, const Renderer& of)
{
    try
    {
        draw();
    }
    catch (...)
    {
        Log::Exception(std::current_exception(), "drawing " + of.Owner().Name);
    }
}

bool HidesAll(const Screen::Item& item, const Bounds& screen)
{
    if (item.Opacity < 1 || !item.Of->IsSolid() || !item.Place.IsUpright()) return false;
    const Bounds covered = item.Place.Around(item.Of->LocalExtent()).Common(item.Clip);
    return covered.Min.X <= screen.Min.X && covered.Min.Y <= screen.Min.Y && covered.Max.X >= screen.Max.X &&
           covered.Max.Y >= screen.Max.Y;
}
}  // namespace

Screen::Screen(FrameLoop& loop, SceneTree& tree, Pictures& pictures, std::vector<std::string> layers)
    : _loop(loop), _tree(tree), _pictures(pictures), _layers(std::move(layers)),
      _brush(_list, pictures.Packing(), _masks)
{
    if (_layers.empty()) _layers.push_back("Default");
    constexpr size_t BusyScreen = 1024;  // renderers; the lists stay as long as the longest has been
    _seen.reserve(BusyScreen);
    _ranks.reserve(BusyScreen);
    _items.reserve(BusyScreen);
    loop.Every(FrameLoop::Hook::Draw, Life(), [this] {
        _pictures.Packing().NextFrame();
        if (DrawsFrames) Draw();
    });
    SetSize(_size);
}

void Screen::SetSize(Vector2 pixels)
{
    _size = pixels;
    _pictures.Packing().SetUsualScale(std::min(pixels.X / 1080, pixels.Y / 1920));
}

void Screen::DrawWith(Painter* painter)
{
    _painter = painter;
    if (painter) _pictures.Packing().KeepPagesOnCard(painter->KeepsPages());
}

void Screen::Add(Camera& camera) { _cameras.push_back(&camera); }

Camera* Screen::Main() const
{
    Camera* first = nullptr;
    for (Camera* camera : _cameras)
        if (!camera->Into() && (!first || camera->Order < first->Order)) first = camera;
    return first;
}

PictureRef Screen::Decode(std::span<const std::byte> bytes)
{
    auto bitmap = Bitmap::Decode(bytes);
    return bitmap ? _pictures.From(std::move(*bitmap)) : nullptr;
}

PictureRef Screen::NewPicture(int width, int height)
{
    return Pictures::FromPage(std::make_shared<Page>(std::max(1, width), std::max(1, height)));
}

// ---- order ----

uint64_t Screen::LayerOf(const std::string& name)
{
    if (name.empty()) return 0;
    for (size_t i = 0; i < _layers.size(); ++i)
        if (_layers[i] == name) return i;
    Log::Error("no layer " + name + ": it comes last");
    _layers.push_back(name);
    return _layers.size() - 1;
}

void Screen::Collect(const SceneObject& object, const DrawState& outer, const Placement* view)
{
    if (!object.IsActive()) return;
    const DrawState* state = &outer;
    DrawState own;
    const size_t firstOwn = _seen.size();
    for (auto& component : object.Components())
    {
        DrawPart* part = component->AsDrawPart();
        if (!part || !part->IsActive()) continue;
        if (part->Is == DrawPart::Kind::Renderer) AddSeen(static_cast<Renderer&>(*part), *state);
        else if (part->Is == DrawPart::Kind::Mask)
            _worldMasks.push_back(Placement::Of(object.World()).Around({{-0.5f, -0.5f}, {0.5f, 0.5f}}));
        else
        {
            if (state != &own) own = *state, state = &own;
            Placement place = Placement::Of(object.World());
            static_cast<DrawGroup&>(*part).Enter(own, own.OnScreen || !view ? place : view->After(place));
            // A group fades all of its object, also a picture that a template's base has put before it.
            for (size_t i = firstOwn; i < _seen.size(); ++i) _seen[i].Opacity = own.Opacity;
        }
    }
    if (state->Opacity <= 0 && state->OnScreen && state->Clip.IsEmpty()) return;
    for (const SceneObject* child : object.Children()) Collect(*child, *state, view);
}

// Layer, order, depth from far to near: one number. What is equal in it keeps the order of the tree.
void Screen::AddSeen(Renderer& renderer, const DrawState& state)
{
    uint64_t layer = LayerOf(renderer.Layer.empty() ? state.Layer : renderer.Layer);
    uint64_t order = uint64_t(std::clamp(renderer.Order + state.Order + 0x8000, 0, 0xffff));
    uint32_t depth = std::bit_cast<uint32_t>(-renderer.Owner().World().Place.Z + 0.0f);
    depth = depth >> 31 ? ~depth : depth | 0x80000000u;
    _ranks.push_back({layer << 48 | order << 32 | depth, uint32_t(_seen.size())});
    _seen.push_back({&renderer, state.Through, state.OnScreen, state.Opacity, state.Clip});
}

void Screen::Look(const Camera* through, bool intoPicture)
{
    Placement view = through ? through->View() : Placement{};
    if (through)
    {
        _masks.clear();
        for (const Bounds& mask : _worldMasks) _masks.push_back(view.Around(mask));
    }
    for (const Rank& rank : _ranks)
    {
        const Seen& seen = _seen[rank.Place];
        if (seen.OnScreen != !through || (seen.Through && seen.Through != through)) continue;
        if (intoPicture && seen.Through != through && seen.OnScreen) continue;
        _items.push_back({seen.Of, view.After(Placement::Of(seen.Of->Owner().World())), seen.Opacity, seen.Clip});
    }
}

const std::vector<Screen::Item>& Screen::Arrange()
{
    _seen.clear();
    _ranks.clear();
    _items.clear();
    _worldMasks.clear();
    Camera* main = Main();
    Placement view = main ? main->View() : Placement{};
    Collect(_tree.Root(), {}, main ? &view : nullptr);
    if (!std::is_sorted(_ranks.begin(), _ranks.end())) std::sort(_ranks.begin(), _ranks.end());

    auto isBefore = [](const Camera* a, const Camera* b) { return a->Order < b->Order; };
    if (!std::is_sorted(_cameras.begin(), _cameras.end(), isBefore))
        std::stable_sort(_cameras.begin(), _cameras.end(), isBefore);
    for (const Camera* camera : _cameras)
        if (!camera->Into()) Look(camera, false);
    Look(nullptr, false);
    return _items;
}

// ---- drawing ----

void Screen::Draw()
{
    if (!_painter) return;
    // One a frame: a scene of many large pictures then finds them on the graphics card, and they do not wait in memory.
    if (const PageRef ready = _pictures.Packing().AdoptNext()) _painter->Upload(ready);
    _drawCalls = 0;
    Arrange();
    bool hasDrawnPictures = false;  // they come first: the screen shows them in this same frame
    for (const Camera* camera : _cameras)
        if (camera->Into())
        {
            _items.clear();
            Look(camera, true);
            DrawItems(camera->Into()->Pack(1, PictureLook::Plain).Pixels->In, camera->Into()->Size, camera->Background);
            hasDrawnPictures = true;
        }
    if (hasDrawnPictures) Arrange();

    Camera* main = Main();
    Colour background = main ? main->Background : Black;

    std::erase_if(_ripples, [&](const Ripple& ripple) { return _loop.RealTime() - ripple.Begun > RippleTime; });
    if (_ripples.empty()) _waveSource = nullptr;
    else if (!_waveSource) _waveSource = std::make_shared<Page>(int(_size.X), int(_size.Y));
    DrawItems(_waveSource, _size, background.WithAlpha(1));
    if (_waveSource) DrawWaves(_waveSource);
    _painter->Show();
}

void Screen::ListItems(Vector2 size)
{
    _list.Clear();
    size_t first = 0;  // what lies under a page that fills the screen is not drawn
    for (size_t i = 0; i < _items.size(); ++i)
        if (HidesAll(_items[i], {{}, size})) first = i;
    for (const Item& item : std::span(_items).subspan(first))
    {
        if (item.Opacity <= 0) continue;
        _brush.Begin(item.Place, *item.Of, item.Opacity, item.Clip.Common({{}, size}));
        Guarded([&] { item.Of->Draw(_brush); }, *item.Of);
    }
}

bool Screen::MissesPictures() const { return !_pictures.Packing().Missing.empty(); }

// The first listing orders all missing pictures, which the loader makes side by side. The frame waits for them a
// moment, so that a small picture never blinks where another was; slower ones appear some frames later. A frame that
// has already cost much waits less.
void Screen::DrawItems(const PageRef& target, Vector2 size, const Colour& background)
{
    constexpr double ShortestWait = 1, LongestWait = 3, CostWithWait = 6;  // ms
    Atlas& atlas = _pictures.Packing();
    atlas.Missing.clear();
    ListItems(size);
    if (!atlas.Missing.empty())
    {
        const double wait = std::clamp(CostWithWait - _loop.Cost(), ShortestWait, LongestWait);
        atlas.Loader->Hurry(atlas.Missing, std::chrono::duration<double, std::milli>(WaitsForPictures ? wait : 0));
        ListItems(size);
    }

    _painter->Begin(target, background);
    _drawCalls += _list.DrawTo(*_painter, size.Y);
}

void Screen::Expect(const SceneObject& object, const Placement& view)
{
    if (!_painter || _pictures.Packing().IsExact) return;
    _brush.OnlyExpects = true;
    for (Renderer* renderer : object.AllInChildren<Renderer>())
    {
        _brush.Begin(view.After(Placement::Of(renderer->Owner().World())), *renderer, 1, {{}, _size});
        Guarded([&] { renderer->Expect(_brush); }, *renderer);
    }
    _brush.OnlyExpects = false;
}

void Screen::Wave(Vector2 pixel) { _ripples.push_back({pixel, _loop.RealTime()}); }

// Shows the drawn screen on a grid whose corners the ripples push outwards.
void Screen::DrawWaves(const PageRef& from)
{
    constexpr int Columns = 24;
    int rows = std::max(1, int(Columns * _size.Y / _size.X));
    auto corner = [&](int x, int y) {
        Vector2 place{_size.X * float(x) / Columns, _size.Y * float(y) / float(rows)}, seen = place;
        for (const Ripple& ripple : _ripples)
        {
            float age = float((_loop.RealTime() - ripple.Begun) / RippleTime);
            Vector2 way = place - ripple.From;
            float width = _size.X * 0.16f, distance = (way.Length() - age * _size.Y * 0.7f) / width;
            const float strength = std::sin(age * Pi);  // from nothing, or everything near would jump
            if (std::abs(distance) < 1)
                seen -= way.Normalised() * (std::cos(distance * Pi / 2) * strength * _size.X * 0.028f);
        }
        return Corner{place, {std::clamp(seen.X, 0.0f, _size.X), _size.Y - std::clamp(seen.Y, 0.0f, _size.Y)}, ~0u};
    };
    _list.Clear();
    for (int y = 0; y < rows; ++y)
        for (int x = 0; x < Columns; ++x)
        {
            Corner cell[4] = {corner(x, y), corner(x + 1, y), corner(x + 1, y + 1), corner(x, y + 1)};
            _list.Add(from, cell);
        }
    _painter->Begin(nullptr, Black);
    _drawCalls += _list.DrawTo(*_painter, _size.Y);
}
