#include "App/Project.h"
#include "App/AutoPlay.h"
#include "App/CommandLine.h"
#include "App/Features.h"
#include "App/Gallery/Gallery.h"
#include "App/Networking.h"
#include "App/ProgressKeeper.h"
#include "App/ShowTemplate.h"
#include "Common/Effects/SceneEffects.h"
#include "Common/Network/NetworkCaller.h"
#include "Common/Scenes/SceneLoader.h"
#include "Common/Shell/Shell.h"
#include "Common/Sound/Sound.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/TextComponents.h"
#include "Common/Toolkit/Toolkit.h"
#include "Engine/Base/Clock.h"
#include "Engine/Data/Assets.h"
#include "Engine/Data/Random.h"
#include "Engine/Draw/Draw.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Interface/Interface.h"
#include "Engine/Motion/Clips.h"
#include "Engine/Motion/Motions.h"
#include "Engine/Scene/Template.h"
#include "Engine/Services/AppEvents.h"
#include "Engine/Services/Topic.h"
#include "Framework/Utility/CrashTrack.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include "Gameplay/Pieces/PieceSheet.h"
#include "Gameplay/Visual/Board.h"
#include "Meta/Boot/PreLoad.h"
#include "Meta/Home/MenuScene.h"
#include "MiniGames/Arcade/Development/MiniGameLauncher.h"

void ComposeProject(Scope& project, const Launch& launch)
{
    auto& files = project.Add<Files>(launch.Data, "assets");
    if (launch.ReportsCrashes) project.Add<CrashTrack>(files, project.Loop());
    auto& assets = project.Add<Assets>(files);
    auto& network = project.Add<NetworkSettings>(ReadNetworkSettings(assets, launch));
    auto& build = project.Add<DevelopmentBuild>(DevelopmentBuild{network.IsDevelopServer});
    auto& preferences = project.Add<PlayerPrefsPro>(project.Add<Preferences>(files), build);
    AddAppEvents(project);
    auto& clock = project.Add<Clock>();
    if (launch.Now) clock.Set(*launch.Now);
    if (launch.Zone) clock.Set(*launch.Zone);
    if (launch.Headless) project.Add<Random>(1);  // the same looks in every run
    else project.Add<Random>();

    auto& types = project.Add<ComponentTypes>();
    AddDrawingComponents(types);
    AddInterfaceComponents(types);
    AddTextComponents(types);
    AddMotionComponents(types);
    AddSoundComponents(types);
    AddEffectComponents(types);
    AddToolkitComponents(types);
    AddNetworkComponents(types);
    AddShellComponents(types);
    AddGalleryComponents(types);
    for (const Feature& feature : Features())
        if (feature.AddComponents) feature.AddComponents(types);

    project.Add<Motions>(project.Loop());
    project.Add<SceneTree>(project);
    AddDrawing(project, "node_modules");
    project.Get<Screen>().SetSize(launch.Size);
    project.Get<Screen>().SetMargins(launch.Notch, 0);
    AddInterface(project);
    std::string language = launch.Language.empty() ? PreLoad::LoadLocale(preferences, clock) : launch.Language;
    project.Add<DynamicTexts>(project.Add<Language>(assets, language));
    AddSound(project, "build/sounds", launch.Headless);
    Template::ReadFrom(assets, types);

    AddToolkit(project);
    AddNetworking(project, launch);
    AddNetworkCaller(project);
    project.Add<ProgressKeeper>(project);
    AddShell(project);
    for (const Feature& feature : Features())
        if (feature.AddToProject) feature.AddToProject(project);
    project.Get<SceneLoader>().Add("MainMenu", [](Scope& menu) { ComposeMenuScene(menu, Features()); });
}

static void AddLevels(CommandLine& options, Launch& launch)
{
    auto level = std::make_shared<LevelLaunch>();
    auto play = std::make_shared<Ref<AutoPlay>>();
    auto begin = [&launch, level, play] {
        launch.Begin = [level, play](Scope& project) {
            *play = project.Add<AutoPlay>(project, *level);
            (*play)->Run().Forget();
        };
        if (level->PlaysItself)
            launch.HasEnded = [&launch, play] { return !launch.Seconds && *play && (*play)->IsOver(); };
    };
    options.Add("--level", "N", "begins with this level", [=](auto& text) {
        level->Level = int(CommandLine::Number(text));
        begin();
    });
    options.Add("--warm-up", "N", "begins with this warm-up", [=](auto& text) {
        level->WarmUp = int(CommandLine::Number(text));
        begin();
    });
    options.Add("--seed", "S", "of that level's board, or of a career", [=](auto& text) {
        level->Seed = int(CommandLine::Number(text));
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
        [&launch](auto& name) { launch.Begin = [name](Scope& project) { LaunchMiniGame(project, name).Forget(); }; });
    options.Add("--show", "ADDRESS", "shows any template, such as level-end/win", [&launch](auto& address) {
        launch.Begin = [address](Scope& project) { ShowTemplate(project, address).Forget(); };
        launch.LeastSeconds = ShowSeconds;
    });
    options.Add("--board", "LEVEL", "shows the board of a level alone, such as 7", [&launch](auto& level) {
        launch.Begin = [level](Scope& project) {
            auto& tree = project.Get<SceneTree>();
            auto& camera = tree.Make(project, tree.Root(), "Camera").Add<Camera>();
            camera.HalfHeight = 9.4f;  // nine columns fit
            camera.Background = *Colour::Parse("#5cbcf2");
            ComposeBoard(project, tree.Root(), *project.Get<Assets>().Load<Core::LevelData>("levels/" + level), 1);
        };
    });
    options.Add("--pieces", "NAMES", "shows pieces, such as all, or \"Blue Box03:1/Damage\" with a health and a motion",
        [&launch](auto& names) { launch.Begin = [names](Scope& project) { ShowPieces(project, names); }; });
}
