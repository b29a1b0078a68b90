#include "App/Modes.h"
#include "App/AutoPlay.h"
#include "App/Gallery/Gallery.h"
#include "App/ShowTemplate.h"
#include "Board/Rules/MatchThreeLogicDummy.h"
#include "Engine/Base/CommandLine.h"
#include "Engine/Data/Assets.h"
#include "Engine/Draw/Camera.h"
#include "Gameplay/Pieces/PieceSheet.h"
#include "Gameplay/Visual/Board.h"
#include "MiniGames/Arcade/Development/MiniGameScriptable.h"
#include <iostream>

// A wrong name or number is found at once. It must end the program, not leave an empty window.
static void ThrowIfFailed(const Task<>& opening)
{
    if (const std::exception_ptr error = opening.Error()) std::rethrow_exception(error);
}

static std::function<void(Scope&)> Opens(Task<> (*open)(Scope& project, std::string what), const std::string& what)
{
    return [open, what](Scope& project) { ThrowIfFailed(open(project, what)); };
}

// Without a window nobody sees the list.
static Task<> OpenMiniGame(Scope& project, std::string name)
{
    if (name == "list")
        for (const auto& [known, game] : MiniGameScriptable::Games(project.Get<MiniGameCatalogue>()))
            std::cout << known << "\n";
    return LaunchMiniGame(project, name);
}

static void AddLevels(CommandLine& options, Launch& launch)
{
    auto level = std::make_shared<LevelLaunch>();
    auto play = std::make_shared<Ref<AutoPlay>>();
    auto begin = [&launch, level, play] {
        launch.Begin = [level, play](Scope& project) {
            *play = project.Add<AutoPlay>(project, *level);
            ThrowIfFailed((*play)->Run());
        };
        if (level->PlaysItself)
            launch.HasEnded = [&launch, play] { return !launch.Seconds && *play && (*play)->IsOver(); };
    };
    options.Add("--level", "N", "begins with this level", [=](auto& text) {
        level->Level = CommandLine::WholeNumber(text);
        begin();
    });
    options.Add("--warm-up", "N", "begins with this warm-up", [=](auto& text) {
        level->WarmUp = CommandLine::WholeNumber(text);
        begin();
    });
    options.Add("--seed", "S", "of that level's board, or of a career", [=](auto& text) {
        level->Seed = CommandLine::WholeNumber(text);
        begin();
    });
    options.Add("--auto", "", "plays it by the hints and prints how it went", [=](auto&) {
        level->PlaysItself = true;
        begin();
    });
    options.Add("--hurry", "", "the same, without waiting for the board to rest", [=](auto&) {
        level->PlaysItself = level->Hurries = true;
        begin();
    });
    options.Add("--again", "", "the same, and once more when it was lost", [=](auto&) {
        level->PlaysItself = level->PlaysAgain = true;
        begin();
    });
}

void AddModes(CommandLine& options, Launch& launch)
{
    launch.OpensGame = true;
    AddGalleryMode(options, launch);
    AddLevels(options, launch);
    options.Add("--mini-game", "NAME", "begins with this mini-game, such as Flappy; list shows them all",
        [&launch](auto& name) { launch.Begin = Opens(OpenMiniGame, name); });
    options.Add("--show", "ADDRESS", "shows any template, such as level-end/win", [&launch](auto& address) {
        launch.Begin = Opens(ShowTemplate, address);
        launch.LeastSeconds = ShowSeconds;
    });
    options.Add("--board", "LEVEL", "shows the board of a level alone, such as 7", [&launch](auto& level) {
        launch.Begin = [level](Scope& project) {
            auto& tree = project.Get<SceneTree>();
            auto& camera = tree.Make(project, tree.Root(), "Camera").Add<Camera>();
            camera.HalfHeight = 9.4f;  // nine columns fit
            camera.Background = *Colour::Parse("#5cbcf2");
            ComposeBoard(project, tree.Root(), *project.Get<Assets>().Load<Core::LevelData>("levels/" + level), 1,
                [](Core::LevelModel&) { return std::make_unique<Core::MatchThreeLogicDummy>(); });
        };
    });
    options.Add("--pieces", "NAMES", "shows pieces, such as all, or \"Blue Box03:1/Damage\" with a health and a motion",
        [&launch](auto& names) { launch.Begin = [names](Scope& project) { ShowPieces(project, names); }; });
}
