// What the frames of boards, menu and mini-games cost, with everything that is drawn but the pixels themselves; how
// long the game takes to start, and its memory.
#include "App/AutoPlay.h"
#include "App/Game.h"
#include "App/GraphicsCardModel.h"
#include "App/ResidentMemory.h"
#include "App/TimedStep.h"
#include "Board/Matching/HintCoordinate.h"
#include "Common/Dialogs/AnimatedUI.h"
#include "Common/Scenes/MainMenuParent.h"
#include "Common/Scenes/SceneRoots.h"
#include "Common/ShellMessages.h"
#include "CountAllocations.h"
#include "Engine/Base/Stopwatch.h"
#include "Engine/Data/Assets.h"
#include "Engine/Data/Random.h"
#include "Engine/Data/TemporaryFolder.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Interface/Group.h"
#include "Engine/Interface/Pointer.h"
#include "Engine/Interface/RecyclingList.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Scene/Template.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Offline/OfflineDataValidator.h"
#include "Gameplay/Visual/Board.h"
#include "Meta/Boot/SplashController.h"
#include "Meta/Home/HomePage.h"
#include "Meta/Leaderboard/LeaderboardPage.h"
#include "Meta/Teams/Chat/TeamChatBoard.h"
#include "Meta/Teams/TeamPage.h"
#include "Meta/Teams/Teams.h"
#include "MiniGames/Arcade/Development/MiniGameScriptable.h"
#include "MiniGames/Arcade/MiniGameVisit.h"
#include <cstdio>
#include <fstream>
#include <iostream>

namespace
{
// A full board that is played without a pause.
class FallingBoard
{
public:
    explicit FallingBoard(Scope& project) : _level(Scope::Open(project, [this](Scope& level) { Compose(level); })) {}

    bool IsReady() const { return _grid->Inited(); }
    bool Rests() const { return !_grid->Moving; }
    int Moves() const { return _grid->DebugMoveNum(); }
    void Play()
    {
        std::vector<Core::HintCoordinate> hints;
        _grid->Services().GridController.GetHint(hints);
        if (hints.empty()) return;
        const Core::HintCoordinate& hint = hints[size_t(_next++) % hints.size()];
        _grid->Swap(hint.PieceToMove,
            hint.Type == Core::HintType::MatchPiece ? hint.Coordinates.back() : hint.Coordinates.front());
    }

private:
    void Compose(Scope& scope)
    {
        auto& tree = scope.Get<SceneTree>();
        tree.Make(scope, tree.Root(), "Camera").Add<Camera>().HalfHeight = 9.4f;
        Core::LevelData level = *scope.Get<Assets>().Load<Core::LevelData>("levels/13");
        level.SetMoveCount(1000000);
        for (Core::LevelGoalData& goal : level.Goals) goal.Count += 1000000;
        _grid = &ComposeBoard(scope, tree.Root(), level, 1);
    }

    GridView* _grid;
    OwnedScope _level;
    int _next = 0;
};

// Through a list of a thousand rows, fifty a second.
double ScrolledFrame(Launch launch)
{
    constexpr int Frames = 1200;
    const TemporaryFolder data;
    launch.Data = data.Path();
    GraphicsCardModel painter;
    Game game(launch);
    Scope& project = game.Project();
    project.Get<Screen>().DrawWith(&painter);
    SceneObject& page =
        project.Get<Assets>().Load<Template>("gallery/lists")->Copy(project, project.Get<SceneTree>().Root());
    for (int frame = 0; frame < 60; ++frame) game.Step(1.0 / 60);
    auto* list = page.FindInChildren<RecyclingList>();
    auto* view = list->Owner().FindInParents<ScrollView>();
    const Stopwatch timer;
    for (int frame = 0; frame < Frames; ++frame)
    {
        view->SetNormalisedPosition({0, 1 - float(frame) / Frames});
        game.Step(1.0 / 60);
    }
    double taken = timer.Milliseconds() / Frames;
    if (!list->RowAt(list->RowCount() - 2)) throw std::logic_error("the list did not scroll");
    return taken;
}

// The dearest frame of a level that is played from the menu's side, until the dialogs at its end stand.
double DearestFrame(Launch launch, int level)
{
    const TemporaryFolder data;
    launch.Data = data.Path();
    launch.Begin = [level](Scope& project) {
        project.Add<AutoPlay>(project, LevelLaunch{.Level = level, .PlaysItself = true}).Run().Forget();
    };
    GraphicsCardModel painter;
    Game game(launch);
    Scope& project = game.Project();
    project.Get<Screen>().DrawWith(&painter);
    auto& play = project.Get<AutoPlay>();
    auto isReady = [&] {
        auto* board = project.Get<SceneTree>().First<GridView>();
        return board && board->Inited();
    };
    while (!isReady() && !play.IsOver()) TimedStep(game);
    double most = 0;
    for (int after = 0; after < 300; after += play.IsOver()) { most = std::max(most, TimedStep(game)); }
    return most;
}

// The dearest frame from the one that records a win until the server has answered all that the win has queued.
double DearestSavingFrame(Launch launch)
{
    const TemporaryFolder data;
    launch.Data = data.Path();
    launch.Wallet = "Level=3";
    launch.Begin = [](Scope& project) {
        project.Add<AutoPlay>(project, LevelLaunch{.Level = 4, .PlaysItself = true, .PlaysAgain = true}).Run().Forget();
    };
    GraphicsCardModel painter;
    Game game(launch);
    Scope& project = game.Project();
    project.Get<Screen>().DrawWith(&painter);

    double most = 0;
    while (project.Get<UserWallet>()[BankId::Level] == 3)
    {
        if (project.Get<AutoPlay>().IsOver()) throw std::logic_error("the level was not won");
        most = TimedStep(game);
    }
    for (int frame = 0; project.Get<OfflineDataValidator>().ExistAnyPendingRequest(); ++frame)
    {
        if (frame == 6000) throw std::logic_error("the server did not take the win");
        most = std::max(most, TimedStep(game));
    }
    return most;
}

// From the start of the program until the player's touches reach what is shown, in the player's time: a frame lasts as
// long as it costs, and at least as long as the screen shows it.
double TimeToTouch(Launch launch)
{
    constexpr double FrameMs = 1000.0 / 60;
    launch.OpensGame = true;
    const Stopwatch timer;
    GraphicsCardModel painter;
    Game game(launch);
    Scope& project = game.Project();
    project.Get<Screen>().DrawWith(&painter);
    double taken = timer.Milliseconds();
    auto isCovered = [&] {
        auto* splash = project.Get<SceneTree>().First<SplashController>();
        return splash && splash->Owner().Get<Group>().BlocksPointer;
    };
    while (isCovered()) taken += std::max(FrameMs, TimedStep(game));
    return taken;
}

void MeasureStarts(Launch launch)
{
    const TemporaryFolder data;
    launch.Data = data.Path();
    std::printf("first_start_ms: %.0f\n", TimeToTouch(launch));

    const TemporaryFolder played;
    launch.Data = played.Path();
    Launch earlier = launch;
    earlier.Wallet = "Level=7";
    Game(earlier).Quit();
    std::printf("home_ms: %.0f\n", TimeToTouch(launch));
}

// A game with a data folder of its own, whose home page has come to rest.
class GameAtHome : TemporaryFolder, public Game
{
public:
    explicit GameAtHome(Launch launch) : Game(OpeningIn(std::move(launch), Path()))
    {
        Project().Get<Screen>().DrawWith(&_painter);
        for (int frame = 0; frame < 180; ++frame)
        {
            const bool isCovered = Project().Get<SceneTree>().First<SplashController>();
            const double taken = TimedStep(*this);
            if (frame > 0 && !isCovered) DearestFrameMs = std::max(DearestFrameMs, taken);
        }
    }
    ~GameAtHome() { Project().Get<Screen>().DrawWith(nullptr); }  // the painter ends before the game's last frames

    double DearestFrameMs = 0;  // since the splash has gone: the other pages and the dialogs are prepared then

private:
    static Launch OpeningIn(Launch launch, const std::filesystem::path& data)
    {
        launch.Data = data;
        launch.OpensGame = true;
        return launch;
    }

    GraphicsCardModel _painter;
};

// The home page at rest; then the dearest frame while every page is visited and the home page's dialogs open.
void MeasureMenu(Launch launch)
{
    constexpr int Frames = 600;
    launch.Wallet = "Level=7";
    GameAtHome game(launch);
    Scope& project = game.Project();

    double sum = 0, most = 0;
    for (int frame = 0; frame < Frames; ++frame) sum += TimedStep(game);

    auto watch = [&](const std::function<void()>& action) {
        const Stopwatch timer;
        action();
        const double taken = timer.Milliseconds();
        most = std::max(most, taken + TimedStep(game));
        for (int frame = 0; frame < 60; ++frame) most = std::max(most, TimedStep(game));
    };
    for (int tab : {1, 0, 3, 4, 2}) watch([&] { project.Get<Topic<SwitchTabIndex>>().Publish({tab}); });
    MainMenuParent& menu = *project.Get<SceneRoots>().Menu;
    for (const char* name : {"Btn_Play", "Coins", "Settings", "Map"})
    {
        const SceneObject& home = menu.Pages().FindInChildren<HomePage>()->Owner();
        const std::vector<Button*> buttons = home.AllInChildren<Button>();
        const auto button = std::ranges::find_if(buttons, [name](const Button* one) {
            const SceneObject* at = &one->Owner();
            while (at && at->Name != name) at = at->Parent();
            return at && one->IsActive();
        });
        if (button == buttons.end()) throw std::logic_error(std::string("the home page has no ") + name);
        watch([&] { (*button)->Click(); });
        watch([&] {
            for (AnimatedDialog* dialog : menu.Dialogs().AllInChildren<AnimatedDialog>()) dialog->CloseAnimated();
        });
    }
    std::printf("arrival_frame_ms_max: %.3f\n", game.DearestFrameMs);
    std::printf("menu_frame_ms: %.3f\nmenu_frame_ms_max: %.3f\n", sum / Frames, most);
}

// The dearest frame while the ranking of a hundred players opens, and while it is scrolled to its end in two seconds.
void MeasureRanking(Launch launch)
{
    constexpr int RanksTab = 3, Frames = 120;
    launch.Wallet = "Level=7";
    GameAtHome game(launch);
    Scope& project = game.Project();
    project.Get<Topic<SwitchTabIndex>>().Publish({RanksTab});
    for (int frame = 0; frame < 60; ++frame) TimedStep(game);

    const SceneObject& page = project.Get<SceneRoots>().Menu->Pages().FindInChildren<LeaderboardPage>()->Owner();
    page.Child("Bar/Segments/Players")->Get<Button>().Click();
    double opening = 0, scrolling = 0;
    for (int frame = 0; frame < 60; ++frame) opening = std::max(opening, TimedStep(game));
    auto& list = page.Child("Content/PlayersRanking/List")->Get<ScrollView>();
    for (int frame = 1; frame <= Frames; ++frame)
    {
        list.SetNormalisedPosition({0, 1 - float(frame) / Frames});
        scrolling = std::max(scrolling, TimedStep(game));
    }
    std::printf("ranking_open_ms_max: %.3f\nranking_scroll_ms_max: %.3f\n", opening, scrolling);
}

// The dearest frame while a chat is joined, grows by five hundred messages, and is scrolled from end to end.
void MeasureChat(Launch launch)
{
    constexpr int Messages = 500, Frames = 600;
    launch.Account = "member";
    GameAtHome game(launch);
    Scope& project = game.Project();
    project.Get<Topic<SwitchTabIndex>>().Publish({TeamTabIndex});
    for (int frame = 0; frame < 60; ++frame) TimedStep(game);

    double sum = 0, most = 0;
    project.Get<SceneTree>().First<TeamPage>()->ReloadTeam();
    for (int frame = 0; frame < 120; ++frame) most = std::max(most, TimedStep(game));
    auto& board = *project.Get<SceneTree>().First<TeamChatBoard>();
    for (int message = 0; message < Messages; ++message)
    {
        const Stopwatch timer;
        board.AddMessage({.content = "Good luck, all! موفق باشید", .messageId = std::to_string(message)});
        const double taken = timer.Milliseconds();
        most = std::max(most, taken + TimedStep(game));
    }
    for (int frame = 0; frame < Frames; ++frame)
    {
        board.Owner().Get<ScrollView>().SetNormalisedPosition({0, float(frame) / Frames});
        const double taken = TimedStep(game);
        sum += taken, most = std::max(most, taken);
    }
    std::printf("chat_frame_ms: %.3f\nchat_frame_ms_max: %.3f\n", sum / Frames, most);
}

// A finger that knows no rules: it taps and swipes all over the screen, but below the buttons that pause and leave.
void TouchBlindly(Scope& project, Random& random, int frame)
{
    constexpr int FramesPerTouch = 24, FramesDown = 6;
    auto& pointer = project.Get<Pointer>();
    const Vector2 size = project.Get<Screen>().Size();
    const int phase = frame % FramesPerTouch, touch = frame / FramesPerTouch;
    if (phase == 0) pointer.Press(size * Vector2{float(random.Next(10, 90)), float(random.Next(5, 75))} / 100);
    else if (phase == FramesDown) pointer.Release();
    else if (phase < FramesDown && touch % 3 == 2)
        pointer.MoveTo(pointer.Position() + Vector2{touch % 2 ? 30.f : -30.f, 0});
}

// The dearest frame of each mini-game, from the moment when it is uncovered: twenty seconds, or up to the way back.
void MeasureMiniGames(Launch launch)
{
    constexpr int Frames = 1200;
    launch.Wallet = "Level=7";
    GameAtHome game(launch);
    Scope& project = game.Project();

    auto& visit = project.Get<MiniGameVisit>();
    Random random(1);
    double mostOfAll = 0;
    for (const auto& [name, entry] : MiniGameScriptable::Games(project.Get<MiniGameCatalogue>()))
    {
        visit.Enter(entry).Forget();
        while (visit.IsOnTheWay()) TimedStep(game);
        double most = 0;
        for (int frame = 0; frame < Frames; ++frame)
        {
            TouchBlindly(project, random, frame);
            const double taken = TimedStep(game);
            if (visit.IsOnTheWay()) break;
            most = std::max(most, taken);
        }
        project.Get<Pointer>().Release();
        visit.BackToMenu().Forget();
        while (visit.IsOnTheWay()) TimedStep(game);
        std::printf("mini_game_%s_ms_max: %.3f\n", name.c_str(), most);
        mostOfAll = std::max(mostOfAll, most);
    }
    std::printf("mini_game_frame_ms_max: %.3f\n", mostOfAll);
}

Task<> Idle(Object& object, double seconds) { co_await Delay(seconds, object.Life()); }

// A board in cascade and at rest, a scrolled list, and ten thousand tasks that wait.
void MeasureBoard(const Launch& launch)
{
    constexpr double FrameTime = 1.0 / 60;
    constexpr int Frames = 1200;
    const Stopwatch timer;
    GraphicsCardModel painter;
    Game game(launch);
    auto& screen = game.Project().Get<Screen>();
    screen.DrawWith(&painter);
    FallingBoard board(game.Project());
    game.Step(FrameTime);
    double start = timer.Milliseconds();
    while (!board.IsReady()) TimedStep(game);

    double sum = 0, most = 0;
    int calls = 0;
    for (int frame = -120; frame < Frames; ++frame)  // the first two seconds only warm up
    {
        if (frame % 15 == 0) board.Play();
        double taken = TimedStep(game);
        if (frame >= 0) sum += taken, most = std::max(most, taken);
        calls = std::max(calls, screen.DrawCalls());
    }
    std::printf(
        "frame_ms: %.3f\nframe_ms_max: %.3f\ndraw_calls: %d\nmoves: %d\n", sum / Frames, most, calls, board.Moves());

    for (int frame = 0; frame < 600 || !board.Rests(); ++frame) game.Step(FrameTime);
    size_t before = Allocations;
    const Stopwatch rest;
    for (int frame = 0; frame < 100; ++frame) game.Step(FrameTime);
    std::printf("resting_frame_ms: %.3f\nresting_allocations: %.2f\n", rest.Milliseconds() / 100,
        double(Allocations - before) / 100);
    std::printf("list_frame_ms: %.3f\n", ScrolledFrame(launch));

    FrameLoop idle;
    for (int i = 0; i < 10000; ++i) Idle(idle, 1e6).Forget();
    const Stopwatch waiting;
    for (int i = 0; i < 100; ++i) idle.Step(FrameTime);
    std::printf("waiting_tasks_ms: %.3f\nstart_ms: %.0f\nmemory_mb: %.0f\n", waiting.Milliseconds() / 100, start,
        PeakMegabytes());
}
}  // namespace

int main(int count, char** words)
{
    if (count > 1 && std::string_view(words[1]) == "--wall") Stopwatch::Source = CLOCK_MONOTONIC;
    Log::Off();
    Launch launch;
    launch.Headless = true;
    launch.Data = "build/bench";
    MeasureBoard(launch);
    std::cout.setstate(std::ios::failbit);  // how the games went is of no interest
    std::printf("level_frame_ms_max: %.3f\n", std::max(DearestFrame(launch, 5), DearestFrame(launch, 30)));
    std::printf("save_frame_ms_max: %.3f\n", DearestSavingFrame(launch));
    MeasureStarts(launch);
    MeasureMenu(launch);
    MeasureRanking(launch);
    MeasureChat(launch);
    MeasureMiniGames(launch);
}
