#include "App/Window.h"
#include "App/FramePace.h"
#include "App/Game.h"
#include "App/MouseCursor.h"
#include "App/Script.h"
#include "Common/Controls/KeyNavigation.h"
#include "Common/Text/DynamicTexts.h"
#include "Engine/Base/Log.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Draw/WindowPainter.h"
#include "Engine/Interface/Keyboard.h"
#include "Engine/Interface/Pointer.h"
#include "Engine/Services/AppEvents.h"
#include "Engine/Services/Topic.h"
#include "Engine/Web/Device.h"
#include "Meta/Friends/Adding/ShareSheet.h"
#include <SDL.h>
#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <thread>

namespace
{
using Seconds = std::chrono::duration<double>;

constexpr double LongestFrame = 0.1;                // seconds: a hang is no long animation
constexpr double UnseenFrame = 0.1;                 // seconds: clocks and requests go on while nothing is drawn
constexpr double LongestOpening = 1;                // seconds: then the window opens however it looks
constexpr int LeastWidth = 270, LeastHeight = 480;  // pixels: smaller letters cannot be read

struct Video
{
    Video()
    {
        // A window among others: the click that brings it forward counts, and the desktop keeps its ways.
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
        SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
        if (!IsThere() || SDL_InitSubSystem(SDL_INIT_VIDEO) ||
            std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen")
            throw std::runtime_error("There is no display here; ./play --headless --picture FILE plays without one.");
    }
    ~Video() { SDL_Quit(); }

    static bool IsThere()  // trying would print more than one sentence
    {
#ifdef __linux__
        auto isSet = [](const char* name) {
            const char* value = std::getenv(name);
            return value && *value;
        };
        return isSet("DISPLAY") || isSet("WAYLAND_DISPLAY") || isSet("SDL_VIDEODRIVER");
#else
        return true;
#endif
    }
};

// As large as the screen allows, in the shape that was asked for.
SDL_Window* Open(Vector2 size)
{
    SDL_Rect free{0, 0, 1 << 14, 1 << 14};
    SDL_GetDisplayUsableBounds(0, &free);
    float scale = std::min({1.0f, float(free.w) / size.X, float(free.h) * 0.95f / size.Y});
    SDL_Window* window = SDL_CreateWindow("", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, int(size.X * scale),
        int(size.Y * scale), SDL_WINDOW_HIDDEN | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!window) throw std::runtime_error(SDL_GetError());
    return window;
}

void SetIcon(SDL_Window* window, const Files& files)
{
    constexpr int Side = 128;
    const Bytes drawing = files.Read(files.Packaged() / "pictures/boosters/disco.svg").value_or("");
    std::optional<Bitmap> icon = Bitmap::DecodeSvg(std::as_bytes(std::span(drawing)), Side, Side);
    if (!icon) return;
    const std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> surface(
        SDL_CreateRGBSurfaceWithFormatFrom(icon->Pixels.data(), Side, Side, 32, Side * 4, SDL_PIXELFORMAT_RGBA32),
        SDL_FreeSurface);
    SDL_SetWindowIcon(window, surface.get());
}

// The title, the icon, and what the game asks of the desktop.
void JoinDesktop(SDL_Window* window, Scope& project)
{
    auto setTitle = [window, &project] {
        SDL_SetWindowTitle(window, project.Get<DynamicTexts>().GetText("GameTitle").c_str());
    };
    setTitle();
    project.Get<Language>().Changed.Subscribe({}, [setTitle](const LanguageChanged&) { setTitle(); });
    SetIcon(window, project.Get<Files>());
    project.Get<Topic<PageRequested>>().Subscribe({}, [](const PageRequested& page) {
        if (SDL_OpenURL(page.Address.c_str()) != 0) Log::Error("The browser does not open: {0}", SDL_GetError());
    });
    project.Get<Device>().Links.Subscribe({}, [window](const LinkOpened&) { SDL_RaiseWindow(window); });
    project.Get<Topic<CopyRequested>>().Subscribe({}, [](const CopyRequested& copy) {
        if (SDL_SetClipboardText(copy.Text.c_str()) != 0) Log::Error("Nothing can be copied: {0}", SDL_GetError());
    });
}

bool IsSeen(SDL_Window* window) { return !(SDL_GetWindowFlags(window) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN)); }

int RefreshesASecond(SDL_Window* window)
{
    SDL_DisplayMode mode{};
    return SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(window), &mode) == 0 ? mode.refresh_rate : 0;
}

// A minimised game is in the background, as on a phone: it saves, and falls silent.
void SetSeen(bool isSeen, Scope& project)
{
    if (std::exchange(project.Get<Screen>().DrawsFrames, isSeen) == isSeen) return;
    if (isSeen) project.Get<Topic<AppResumed>>().Publish();
    else project.Get<Topic<AppPaused>>().Publish();
}

// Alt+Enter or Super+Up is meant for the desktop. In a field, such keys cross words and copy, but none leaves it.
bool IsForDesktop(const SDL_KeyboardEvent& key, bool isTyping)
{
    constexpr SDL_Keycode Leaving[] = {SDLK_TAB, SDLK_RETURN, SDLK_KP_ENTER, SDLK_ESCAPE};
    if (!(key.keysym.mod & (KMOD_ALT | KMOD_GUI))) return false;
    return !isTyping || std::ranges::count(Leaving, key.keysym.sym) > 0;
}

void Navigate(const SDL_KeyboardEvent& key, KeyNavigation& navigation)
{
    if (key.repeat) return;
    const SDL_Scancode code = key.keysym.scancode;
    const Vector2 arrow{float((code == SDL_SCANCODE_RIGHT) - (code == SDL_SCANCODE_LEFT)),
        float((code == SDL_SCANCODE_UP) - (code == SDL_SCANCODE_DOWN))};
    if (key.type == SDL_KEYUP) navigation.Hold({});
    else if (code == SDL_SCANCODE_RETURN || code == SDL_SCANCODE_KP_ENTER || code == SDL_SCANCODE_SPACE)
        navigation.Submit();
    else navigation.Hold(arrow);
}

void Take(const SDL_Event& event, Scope& project, bool& plays)
{
    switch (event.type)
    {
    case SDL_QUIT: plays = false; break;
    case SDL_APP_WILLENTERBACKGROUND: project.Get<Topic<AppPaused>>().Publish(); break;
    case SDL_APP_DIDENTERFOREGROUND: project.Get<Topic<AppResumed>>().Publish(); break;
    case SDL_WINDOWEVENT:
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) project.Get<Topic<FocusChanged>>().Publish({true});
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) project.Get<Topic<FocusChanged>>().Publish({false});
        SetSeen(IsSeen(SDL_GetWindowFromID(event.window.windowID)), project);
        break;
    default: break;
    }
    auto& keyboard = project.Get<Keyboard>();
    if (event.type == SDL_KEYDOWN && IsForDesktop(event.key, keyboard.Focused())) return;
    if (event.type == SDL_KEYDOWN && event.key.keysym.sym == SDLK_TAB)
        return project.Get<KeyNavigation>().Tab(event.key.keysym.mod & KMOD_SHIFT);
    const bool isTyped = event.type == SDL_KEYDOWN && keyboard.Focused();  // such a key is for the field alone
    keyboard.Handle(event);
    if (isTyped) return;
    project.Get<Pointer>().Handle(event);
    if (event.type == SDL_KEYDOWN || event.type == SDL_KEYUP) Navigate(event.key, project.Get<KeyNavigation>());
}

void Handle(const SDL_Event& event, Scope& project, bool& plays)
{
    try
    {
        Take(event, project, plays);
    }
    catch (...)
    {
        Log::Exception(std::current_exception(), "handling an event of the window");
    }
}

// A button that is held while the window loses the focus is released elsewhere. SDL takes it to be down still, and
// would keep the next press to itself.
class MissedPress
{
public:
    void Watch(SDL_Window* window)
    {
        SDL_Event press{};
        const bool seemsDown = SDL_GetMouseState(&press.button.x, &press.button.y) & SDL_BUTTON_LMASK;
        const bool hasFocus = SDL_GetKeyboardFocus() == window;
        if (!seemsDown) _state = State::InStep;
        else if (_state == State::InStep && !hasFocus) _state = State::HeldElsewhere;
        if (_state == State::InStep) return;

        const bool isDown = SDL_GetGlobalMouseState(nullptr, nullptr) & SDL_BUTTON_LMASK;
        if (!isDown) _state = State::Released;
        if (!isDown || _state != State::Released || !hasFocus || SDL_GetMouseFocus() != window) return;

        _state = State::InStep;
        press.type = SDL_MOUSEBUTTONDOWN;
        press.button.windowID = SDL_GetWindowID(window);
        press.button.button = SDL_BUTTON_LEFT;
        SDL_PushEvent(&press);
    }

private:
    enum class State { InStep, HeldElsewhere, Released };
    State _state = State::InStep;
};
}  // namespace

int PlayInWindow(const Launch& launch)
{
    std::optional<Script> script;
    if (!launch.Input.empty()) script.emplace(launch.Input, launch.Size);
    const double seconds = launch.Seconds.value_or(script ? script->End() + launch.LeastSeconds : 1e18);

    Video video;
    std::unique_ptr<SDL_Window, void (*)(SDL_Window*)> window(Open(launch.Size), SDL_DestroyWindow);
    std::unique_ptr<Painter> painter = PainterFor(window.get());
    SDL_SetWindowMinimumSize(window.get(), LeastWidth, LeastHeight);  // not sooner: a painter may make the window anew
    Game game(launch);
    auto& screen = game.Project().Get<Screen>();
    JoinDesktop(window.get(), game.Project());
    MouseCursor cursor(game.Project());
    MissedPress missedPress;
    float dots = 0;
    if (SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(window.get()), &dots, nullptr, nullptr) == 0)
        screen.SetPixelsPerCentimetre(dots / 2.54f);
    screen.DrawWith(painter.get());

    const auto start = std::chrono::steady_clock::now();
    const auto now = [start] { return Seconds(std::chrono::steady_clock::now() - start).count(); };
    FramePace pace;
    double last = 0, played = 0;
    bool isOpen = false;
    for (bool plays = true; plays && played < seconds && !(launch.HasEnded && launch.HasEnded());)
    {
        const double begin = screen.DrawsFrames ? pace.NextBegin(RefreshesASecond(window.get())) : last + UnseenFrame;
        std::this_thread::sleep_for(Seconds(begin - now()));
        pace.Begin(now());
        missedPress.Watch(window.get());
        for (SDL_Event event; SDL_PollEvent(&event);)
            if (isOpen || event.type != SDL_WINDOWEVENT) Handle(event, game.Project(), plays);
        Vector2 size{float(painter->Width()), float(painter->Height())};
        if (size.X > 0 && size.Y > 0 && !(size == screen.Size())) screen.SetSize(size);

        const double passed = std::min(now() - last, LongestFrame);
        last = now();
        played += passed;
        if (script) script->Play(played, game.Project());
        game.Step(passed);
        pace.End(now());
        cursor.Update();
        // The first scene would else come together before the player's eyes, on a black ground.
        const bool isWhole = screen.DrawCalls() > 0 && !screen.MissesPictures();
        if (!isOpen && (isWhole || played > LongestOpening))
        {
            SDL_ShowWindow(window.get());
            screen.Draw();  // at once: a new window is black
            isOpen = true;
        }
    }
    game.Quit();
    return 0;
}
