#include "Gameplay/UI/ComposeLevel.h"
#include "Board/Level/LevelTopics.h"
#include "Common/Level/CurrentLevel.h"
#include "Common/Level/LevelResults.h"
#include "Common/Level/LevelsData.h"
#include "Common/Push/LocalPushManager.h"
#include "Engine/Base/Clock.h"
#include "Engine/Base/Log.h"
#include "Engine/Data/Assets.h"
#include "Engine/Scene/SceneTree.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/UserWallet.h"
#include "Gameplay/UI/Hud.h"
#include "Gameplay/UI/InputController.h"
#include "Gameplay/UI/LevelCamera.h"
#include "Gameplay/UI/LevelDataPublisher.h"
#include "Gameplay/UI/LevelsCollection.h"
#include "Gameplay/UI/Reporting/GameReportSender.h"
#include "Gameplay/UI/Reporting/HistoryPlayer.h"
#include "Gameplay/UI/Tutorial/TutorialManager.h"
#include "Gameplay/Visual/Board.h"

Core::LevelData ChooseLevel(const Scope& scene, CurrentLevel& current)
{
    auto& levels = scene.Get<LevelsCollection>();
    auto& assets = scene.Get<Assets>();
    auto begin = [&](LevelType type, int id) {
        current.LevelType = type;
        current.AnalyticLevelId = id;
    };
    current.TestMode = false;
    if (current.TutorialLevel < levels.TutorialLevelCount())
    {
        begin(LevelType::Tutorial, current.TutorialLevel);
        return levels.GetTutorialLevel(assets, current.TutorialLevel);
    }
    if (current.Level < scene.Get<LevelsData>().LevelCount())
    {
        begin(LevelType::Normal, current.Level);
        return levels.GetLevel(assets, current.Level);
    }

    // After the last level the stages come round again and again, each time with fewer moves.
    int crowns = std::max(0, scene.Get<UserWallet>()[BankId::Crown]), count = levels.ChampLevelCount();
    if (count == 0) throw std::runtime_error("there are no champion levels");
    begin(LevelType::Champion, crowns % count);
    Core::LevelData level = levels.GetChampLevel(assets, crowns % count);
    level.SetChampLevel(true, crowns / count);
    return level;
}

static int NewSeed(const Scope& level)
{
    if (LevelSeed* fixed = level.Find<LevelSeed>()) return fixed->Value;
    return int(uint32_t(level.Get<Clock>().Local().time_since_epoch().count()));
}

void ComposeLevel(Scope& level, SceneObject& place)
{
    auto& current = level.Get<CurrentLevel>();
    Core::LevelData data = ChooseLevel(level, current);
    level.Get<LevelResults>().LevelIndex = current.Level;

    SceneObject& root = level.Get<SceneTree>().Make(level, place, "GamePlayParent");
    level.Add<HistoryPlayer, IHistoryPlayer>();
    const int seed = NewSeed(level);
    ComposeBoard(level, root, data, seed);
    level.Add<GameReportSender>(level, seed);
    auto& own = level.Get<Core::LevelData>();
    own.Init(level.Get<Topic<Core::NeedLevelData>>(), level.Get<Topic<Core::LevelDataLoaded>>(), level.Closing());
    if (auto* camera = level.Find<LevelCamera>()) camera->Frame({own.Width, own.Height});
    level.Add<TutorialManager>();
    auto& input = root.Add<InputController>();
    FromJson(input, level.Get<Assets>().ReadJson("hud/input"), Reading("hud/input.json", true));
    level.Provide(input);
    AddHudToLevel(level);
    Log::Info("Start");
    level.Get<LocalPushManager>().SetLocalNotifications();
    level.Add<LevelDataPublisher>();  // last: all have subscribed
}
