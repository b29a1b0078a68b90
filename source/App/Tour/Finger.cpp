#include "App/Tour/Finger.h"
#include "Engine/Base/CommandLine.h"
#include "Engine/Interface/Pointer.h"
#include "Gameplay/Visual/GridView.h"

static Vector2 ReadPair(std::string text)
{
    std::erase(text, '%');
    const size_t comma = text.find(',');
    if (comma == text.npos) throw std::runtime_error(text + " is no pair of numbers");
    return {float(CommandLine::Number(text.substr(0, comma))), float(CommandLine::Number(text.substr(comma + 1)))};
}

Vector2Int Finger::ReadCell(const std::string& text)
{
    const Vector2 pair = ReadPair(text);
    return {int(pair.X), int(pair.Y)};
}

Vector2 Finger::PixelOf(const std::string& place)
{
    if (place.starts_with("cell:")) return PixelOf(ReadCell(place.substr(place.find(':') + 1)));
    if (place.ends_with('%'))
    {
        const Vector2 share = ReadPair(place) / 100;
        return _tour.Get<Screen>().Size() * Vector2{share.X, 1 - share.Y};
    }
    Vector2 middle;
    _tour.Await([&]() -> std::string {
        const ScreenState screen = _tour.Look();
        const auto found = screen.Find(place);
        if (found.empty()) return place + " is not on the screen";
        middle = screen.PlaceOf(*found.front()).Centre();
        return "";
    });
    return middle;
}

Vector2 Finger::PixelOf(Vector2Int cell)
{
    const Vector3 place = Board().GetWorldPosition(cell, Core::PieceLayer::Middleground);
    return _tour.Get<Screen>().Main()->ToScreen(place);
}

GridView& Finger::Board()
{
    GridView* board = nullptr;
    _tour.Await([&] {
        board = _tour.Get<SceneTree>().First<GridView>();
        return board && board->IsActive() && board->Inited() ? "" : "no level is being played";
    });
    return *board;
}

void Finger::Press(const std::string& name)
{
    constexpr float Calm = 6;  // pixels from one look to the next: a button may float, but not fly in
    std::optional<Vector2> pixel;
    _tour.Await([&]() -> std::string {
        const ScreenState::Aim aim = _tour.Look().AimAt(name);
        const std::optional<Vector2> before = std::exchange(pixel, std::nullopt);
        if (!aim.Obstacle.empty()) return aim.Obstacle;
        pixel = aim.Pixel;
        return before && (*before - aim.Pixel).Length() < Calm ? "" : name + " does not stand still";
    });
    Tap(*pixel);
}

void Finger::Tap(Vector2 pixel)
{
    Down(pixel);
    Up();
}

void Finger::Drag(Vector2 from, Vector2 to, double seconds)
{
    Down(from);
    MoveTo(to, seconds);
    Up();
}

void Finger::Down(Vector2 pixel)
{
    _tour.Get<Pointer>().Press(pixel);
    _tour.Step(2);
}

void Finger::MoveTo(Vector2 pixel, double seconds)
{
    auto& pointer = _tour.Get<Pointer>();
    const Vector2 from = pointer.Position();
    const int frames = std::max(1, int(seconds * Tour::FramesPerSecond));
    for (int frame = 1; frame <= frames; ++frame)
    {
        pointer.MoveTo(Lerp(from, pixel, float(frame) / float(frames)));
        _tour.Step();
    }
}

void Finger::Up()
{
    _tour.Get<Pointer>().Release();
    _tour.Step(2);
}
