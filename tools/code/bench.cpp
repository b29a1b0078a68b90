// What a frame costs while a full board falls, with everything that is drawn but the pixels themselves.
#include "App/Game.h"
#include "Engine/Draw/Particles.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Draw/Sprite.h"
#include "Engine/Draw/Text.h"
#include "Engine/Motion/Tween.h"
#include <chrono>
#include <cstdio>
#include <fstream>

namespace
{
using Clock = std::chrono::steady_clock;
double Since(Clock::time_point begin) { return std::chrono::duration<double, std::milli>(Clock::now() - begin).count(); }

class NoPainter : public Painter
{
public:
    int Width() const override { return 720; }
    int Height() const override { return 1280; }
    void Begin(PageRef, const Colour&) override {}
    void Draw(const PageRef&, std::span<const Vertex>, std::span<const int>) override {}
    Bitmap Read() override { return Bitmap(720, 1280); }
};

class FallingBoard
{
public:
    explicit FallingBoard(Scope& project) : _project(project), _tree(project.Get<SceneTree>()), _pictures(project.Get<Pictures>())
    {
        auto& camera = Make("Camera", {}).Add<Camera>();
        camera.HalfHeight = 8.9f;
        for (int i = 0; i < 81; ++i) Show("Cell", PlaceOf(i), "2b1c", -1);
        const char* kinds[] = {"1f34e+shadow", "1f48e+shadow", "1f340+shadow", "2b50+shadow", "1f347+shadow", "1f34a+shadow"};
        for (int i = 0; i < 100; ++i) _pieces.push_back(&Show("Piece", PlaceOf(i % 81), kinds[(i * 7 + i / 9) % 6], i / 81));
        for (int i = 0; i < 3; ++i)
        {
            auto& burst = Make("Burst", PlaceOf(i * 30)).Add<Particles>();
            burst.Pictures = {_pictures.Get("2728")};
            burst.Order = 10;
            burst.Burst = 20, burst.Duration = 0.5f, burst.Life = {0.5f, 0.5f}, burst.Loops = true;
            burst.Play();
        }
        for (int i = 0; i < 8; ++i)
        {
            auto& text = Make("Count", {float(i) - 4, 7}).Add<Text>();
            text.Value = std::to_string(i * 12345), text.Size = 0.5f, text.Outline = Black, text.OutlineWidth = 0.05f, text.Order = 20;
            _texts.push_back(&text);
        }
    }

    void Fall(int frame)
    {
        if (frame % 20) return;
        for (size_t i = 0; i < _pieces.size(); ++i)
        {
            Vector3 place = PlaceOf(int(i) % 81);
            _pieces[i]->SetPosition(place + Vector3(0, 3));
            Move(*_pieces[i], place, 0.3);
            Scale(*_pieces[i], frame % 40 ? 1.0f : 0.9f, 0.3);
        }
        _texts[size_t(frame / 20) % _texts.size()]->Value = std::to_string(frame);
    }

private:
    static Vector3 PlaceOf(int i) { return {float(i % 9) - 4, float(i / 9) - 4}; }
    SceneObject& Make(const char* name, Vector3 place)
    {
        SceneObject& object = _tree.Make(_project, _tree.Root(), name);
        object.SetPosition(place);
        return object;
    }
    SceneObject& Show(const char* name, Vector3 place, const char* picture, int order)
    {
        SceneObject& object = Make(name, place);
        auto& sprite = object.Add<Sprite>();
        sprite.Shown = _pictures.Get(picture);
        sprite.Size = {0.9f, 0.9f};
        sprite.Order = order;
        return object;
    }

    Scope& _project;
    SceneTree& _tree;
    Pictures& _pictures;
    std::vector<SceneObject*> _pieces;
    std::vector<Text*> _texts;
};

double Megabytes()
{
    std::ifstream in("/proc/self/status");
    for (std::string word; in >> word;)
        if (word == "VmHWM:")
        {
            double kilobytes = 0;
            in >> kilobytes;
            return kilobytes / 1024;
        }
    return 0;
}

Task<> Idle(Object& object, double seconds) { co_await Delay(seconds, object.Life()); }
}

int main()
{
    constexpr double FrameTime = 1.0 / 60;
    constexpr int Frames = 1200;
    auto begin = Clock::now();
    Launch launch;
    launch.Headless = true;
    launch.Data = "build/bench";
    Game game(launch);
    NoPainter painter;
    auto& screen = game.Project().Get<Screen>();
    screen.DrawWith(&painter);
    FallingBoard board(game.Project());
    game.Step(FrameTime);
    double start = Since(begin);

    double sum = 0, most = 0;
    for (int frame = -120; frame < Frames; ++frame)             // the first two seconds only warm up
    {
        board.Fall(frame + 120);
        auto now = Clock::now();
        game.Step(FrameTime);
        double taken = Since(now);
        if (frame >= 0) sum += taken, most = std::max(most, taken);
    }
    std::printf("frame_ms: %.3f\nframe_ms_max: %.3f\ndraw_calls: %d\n", sum / Frames, most, screen.DrawCalls());

    FrameLoop idle;
    for (int i = 0; i < 10000; ++i) Idle(idle, 1e6).Forget();
    auto now = Clock::now();
    for (int i = 0; i < 100; ++i) idle.Step(FrameTime);
    std::printf("waiting_tasks_ms: %.3f\nstart_ms: %.0f\nmemory_mb: %.0f\n", Since(now) / 100, start, Megabytes());
}
