#include "Common/Level/LevelResults.h"
#include "Common/Scenes/ILoadingPanel.h"
#include "Common/ShellMessages.h"
#include "Engine/Base/Log.h"
#include "Engine/Data/Files.h"
#include "Engine/Data/TemporaryFolder.h"
#include "Engine/Services/Scope.h"
#include "Engine/Tasks/Waits.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include "Meta/Home/MainMenuSequencer.h"

#include <gtest/gtest.h>
#include <set>

namespace
{
// What the player meets and does in one opening of the menu.
struct Visit
{
    bool HasWon = false;
    int Level = 10;
    bool HasSeenMadness = false;
    std::set<std::string> Due = {};                         // the steps that have something to show
    std::string SkipsAt = {}, FailsAt = {}, LeavesAt = {};  // names of steps
    std::string OpensAt = {};                               // there the player opens a dialog for some seconds
};

struct Blocker : ILoadingPanel
{
    bool IsActive() const override { return false; }
    void ActivateRCBlock() override {}
    void DeactivateRCBlock() override {}
};

// A sequencer whose steps only write their names down: "*" while the skip is offered, ">" while time runs fast. A "|"
// stands where the player's touches are let through.
struct ScriptedMenu : Object
{
    Visit Script;
    std::string Trace;
    std::optional<bool> HasOpened;  // the result of the run
    Blocker Block;
    LevelResults Results;
    Topic<MenuOpened> Opened;
    Topic<GameOpened> LevelOpened;
    Topic<MiniGameStateChanged> MiniGame;
    MainMenuSequencer* Sequencer = nullptr;
    bool IsSkipOffered = false, IsStepRunning = false, WasBlocked = true;

    ScriptedMenu(Scope& scope, Visit visit, PlayerPrefsPro& preferences) : Script(std::move(visit)), _loop(scope.Loop())
    {
        Results.HasResult = true;
        Results.Win = Script.HasWon;
        auto& wallet = scope.Add<UserWallet>();
        wallet.Set("Level", Script.Level);
        if (Script.HasSeenMadness) preferences.SetInt("MadnessUnlocked", 1);
        scope.Add<MenuSteps>(Steps());
        scope.Provide(preferences);
        scope.Provide(Results);
        scope.Provide<ILoadingPanel>(Block);
        scope.Provide(Opened);
        scope.Provide(LevelOpened);
        scope.Provide(MiniGame);
        Sequencer = &scope.Add<MainMenuSequencer>();
        Sequencer->SkipOffered.Subscribe(Life(), [this](bool isOffered) { IsSkipOffered = isOffered; });
    }

    Task<> AwaitRun() { HasOpened = co_await Sequencer->WaitForDoneAsync(); }

private:
    bool IsBusy() const { return _loop.Time() < _busyUntil; }
    void Note(const std::string& name)
    {
        if (std::exchange(WasBlocked, Block.IsRCBlocked()) != Block.IsRCBlocked()) Trace += "| ";
        Trace += name + (IsSkipOffered ? "*" : "") + (_loop.TimeScale() > 1 ? ">" : "") + " ";
    }
    Task<bool> Show(std::string name)
    {
        EXPECT_FALSE(std::exchange(IsStepRunning, true)) << name << " began before the last step had ended";
        EXPECT_FALSE(IsBusy()) << name << " began over the player's dialog";
        Note(name);
        if (name == Script.SkipsAt) IsSkipOffered = false, Sequencer->SkipAnimations();
        if (name == Script.LeavesAt) LevelOpened.Publish();
        if (name == Script.OpensAt) _busyUntil = _loop.Time() + 5;
        co_await Delay(1, Life());
        IsStepRunning = false;
        if (name == Script.FailsAt) throw std::runtime_error("broken");
        co_return Script.Due.contains(name);
    }
    Task<> Play(std::string name) { co_await Show(std::move(name)); }

    MenuSteps Steps()
    {
        auto call = [this](const char* name) { return [=, this] { Note(name); }; };
        auto play = [this](const char* name) { return [=, this] { return Play(name); }; };
        auto show = [this](const char* name) { return [=, this] { return Show(name); }; };
        return {.IsPlayerBusy = [this] { return IsBusy(); },
            .SetLocalNotifications = [] {},
            .ShowWelcomeBack = play("welcome"),
            .PlayAreaCompleted = play("area"),
            .PlayEpisodeCompleted = play("episode"),
            .PlayChampionUnlocked = play("champion"),
            .PreparePrize = call("prepare"),
            .FlyRewards = play("fly"),
            .OpenChest = show("chest"),
            .PlayMadnessPrize = show("madness"),
            .PlayChangePanel = play("change"),
            .SetMadnessPanel = call("panel"),
            .GiftPowerUp = show("gift"),
            .PlayIdle = call("idle"),
            .SetAnimEnd = call("caption"),
            .PlayLevelUp = play("up"),
            .AwaitLoginEvents = play("join"),
            .Tutorials = {show("tutorial1"), show("tutorial2")},
            .OpenDailyReward = show("daily"),
            .OpenLevelTournament = show("cup"),
            .OpenLevelTournamentReward = show("cupPrize"),
            .OpenInTeamTournament = show("teamChest"),
            .OpenTeamsTournament = show("battle"),
            .OpenZestlePassReward = show("pass"),
            .AskForRating = show("rate")};
    }

    FrameLoop& _loop;
    double _busyUntil = 0;
};

const std::string AfterLoss = "welcome idle prepare area episode champion fly* ";
const std::string AfterWin = "welcome prepare area episode champion fly* ";
const std::string AllOffers = "| join tutorial1 tutorial2 daily cup cupPrize teamChest battle pass rate caption ";
}  // namespace

TEST(Sequencer, PlaysItsStepsInOrderAndLeavesAMenuThatCanBePlayed)
{
    const struct
    {
        const char* Name;
        Visit Script;
        std::string Trace;
        bool HasOpened;
    } cases[] = {
        {"after a loss", {}, AfterLoss + "chest gift " + AllOffers, false},
        {"after a win", {.HasWon = true}, AfterWin + "chest gift up* caption* idle* " + AllOffers, false},
        {"a dialog does not keep the others shut", {.Due = {"daily"}}, AfterLoss + "chest gift " + AllOffers, true},
        {"the first tutorial that is due ends the run", {.Due = {"tutorial1", "tutorial2", "daily"}},
            AfterLoss + "chest gift | join tutorial1 caption ", true},
        {"the chest's last level", {.Level = 28, .Due = {"chest"}}, AfterLoss + "chest change panel gift " + AllOffers,
            true},
        {"that level again", {.Level = 28, .HasSeenMadness = true}, AfterLoss + "madness gift " + AllOffers, false},
        {"beyond it", {.Level = 29, .Due = {"madness"}}, AfterLoss + "madness gift " + AllOffers, true},
        {"a skip carries over to the level-up", {.HasWon = true, .SkipsAt = "fly"},
            AfterWin + "chest gift up> caption> idle> " + AllOffers, false},
        {"a chest ends the skip", {.HasWon = true, .Due = {"chest"}, .SkipsAt = "fly"},
            AfterWin + "chest gift up* caption* idle* " + AllOffers, true},
        {"a skip after the gift still leads on to the level", {.HasWon = true, .Due = {"gift"}, .SkipsAt = "up"},
            AfterWin + "chest gift up* caption> idle> " + AllOffers, false},
        {"a failure while time runs fast", {.HasWon = true, .SkipsAt = "fly", .FailsAt = "fly"},
            AfterWin + "idle> | caption ", false},
        {"a failure after the chest", {.Due = {"chest"}, .FailsAt = "gift"}, AfterLoss + "chest gift idle | caption ",
            true},
        {"a failing welcome", {.FailsAt = "welcome"}, "welcome idle | caption ", false},
        {"the player opens a dialog while the server is slow", {.OpensAt = "join"},
            AfterLoss + "chest gift " + AllOffers, true},
        {"and another between two that open by themselves", {.OpensAt = "cup"}, AfterLoss + "chest gift " + AllOffers,
            true},
        {"a dialog that leads into a level", {.LeavesAt = "cup"},
            AfterLoss + "chest gift | join tutorial1 tutorial2 daily cup caption ", true},
    };
    Log::Off();
    for (const auto& [name, script, trace, hasOpened] : cases)
    {
        SCOPED_TRACE(name);
        LogWatch log;
        TemporaryFolder data;
        Files files(data.Path(), "assets");
        Preferences stored(files);
        PlayerPrefsPro preferences(stored, {});
        FrameLoop loop;
        OwnedScope scope = Scope::Open(loop);
        auto& menu = scope->Add<ScriptedMenu>(*scope, script, preferences);

        menu.Opened.Publish();
        EXPECT_TRUE(menu.Block.IsRCBlocked()) << "nothing can be opened before the first step";
        for (int frame = 0; frame < 3; ++frame) loop.Step(0.1);
        menu.AwaitRun().Forget();
        for (int frame = 0; frame < 300; ++frame) loop.Step(0.1);

        EXPECT_EQ(menu.Trace, trace);
        EXPECT_EQ(menu.HasOpened, hasOpened);
        EXPECT_FALSE(menu.Block.IsRCBlocked() || menu.IsSkipOffered);
        EXPECT_EQ(loop.TimeScale(), 1);
        EXPECT_EQ(menu.Results.HasResult, script.LeavesAt.empty());
        EXPECT_EQ(log.Faults().find("Exception: broken") != std::string::npos, !script.FailsAt.empty());
    }
}
