#pragma once
#include "App/Game.h"
#include "App/Project.h"
#include "Common/Level/CurrentLevel.h"
#include "Common/Level/LevelsData.h"
#include "Common/Scenes/LoadingPanel.h"
#include "Common/Scenes/VelmoraScenes.h"
#include "Engine/Base/Log.h"
#include "Engine/Data/TemporaryFolder.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Interface/Pointer.h"
#include "Engine/Scene/SceneTree.h"
#include "Framework/Bank/UserWallet.h"
#include "Gameplay/UI/ComposeLevel.h"
#include "Gameplay/UI/Goals/AnimateTargetItem.h"
#include "Gameplay/UI/Tutorial/PowerUpTutorialManager.h"
#include "Gameplay/UI/Tutorial/TutorialManager.h"
#include "Gameplay/Visual/GridView.h"
#include <gtest/gtest.h>

// The whole game without a window, moved frame by frame.
struct GameWorld : testing::Test
{
    static constexpr double Frame = 1.0 / 60;
    const TemporaryFolder Folder;
    const std::filesystem::path Data = Folder.Path() / "data";
    LogWatch Lines;
    std::unique_ptr<Game> Running;

    static void SetUpTestSuite() { ::Log::Off(); }
    void SetUp() override
    {
        Running.reset();  // it saves as it ends
        std::filesystem::remove_all(Data);
        Start();
    }

    // Also a second time, with what the last run has left on disk.
    void Start(std::filesystem::path data = {})
    {
        Running.reset();
        Launch launch;
        launch.Headless = true;
        launch.Data = data.empty() ? Data : data;
        launch.Language = "en";
        Running = std::make_unique<Game>(launch);
        Running->Project().Add<LevelSeed>();
        Step(30);  // until the refill of hearts has looked at the wallet once
    }

    template <class T> T& Get() { return Running->Project().Get<T>(); }
    template <class T> T* Find() { return Get<SceneTree>().First<T>(); }

    void Step(int frames = 1)
    {
        while (frames-- > 0) Running->Step(Frame);
    }
    template <class Test> bool StepUntil(Test&& isTrue, double seconds = 20)
    {
        for (double passed = 0; passed < seconds && !isTrue(); passed += Frame) Step();
        return isTrue();
    }
    void Wait(const Task<>& task)
    {
        EXPECT_TRUE(StepUntil([&] { return !task.IsPending(); }));
        EXPECT_EQ(task.Status(), TaskStatus::Succeeded);
    }

    void OpenMenu() { Wait(Get<VelmoraScenes>().LoadMenu(true)); }
    // As the player counts, and without its lessons.
    GridView& OpenLevel(int level, int seed = 1)
    {
        GridView& board = OpenWithLessons(level, Get<LevelsData>().TutorialLevelCount, seed);
        board.Owner().In().Get<TutorialManager>().Dispose();
        board.Owner().In().Get<PowerUpTutorialManager>().Dispose();
        return board;
    }
    GridView& OpenWithLessons(int level, int warmUpsDone, int seed = 1)
    {
        Get<LevelSeed>().Value = seed;
        Get<CurrentLevel>().Level = level - 1;
        Get<CurrentLevel>().TutorialLevel = warmUpsDone;
        Wait(Get<VelmoraScenes>().LoadGame());
        EXPECT_TRUE(StepUntil([&] { return Find<GridView>() && Find<GridView>()->Inited(); }));
        return *Find<GridView>();
    }

    std::string Errors() const
    {
        std::string all;
        for (const LogLine& line : Lines.Lines)
            if (line.Level == LogLevel::Error) all += line.Text + "\n";
        return all;
    }

    size_t Objects() { return Count(Get<SceneTree>().Root()); }
    static size_t Count(const SceneObject& object)
    {
        if (object.Name == "EventIcons") return 0;  // a pool, made when it is first needed
        size_t count = 1;
        if (object.Find<AnimateTargetParent>()) return count;  // a pool, which may grow
        for (const SceneObject* child : object.Children()) count += Count(*child);
        return count;
    }
};
