/*
 * Forks a game that wins and buys without end, kills it at a random moment, then opens the same
 * data folder in the parent and compares the wallet with a tally in shared memory. The child
 * raises an upper bound before an action and a lower bound after it, and the wallet must lie
 * between the two. CheckWallet then closes the gap, so that the next kill starts from exact
 * numbers.
 */
#include "App/Game.h"
#include "Engine/Data/TemporaryFolder.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Bank/IRecordApi.h"
#include "Framework/Offline/OfflineDataValidator.h"
#include "Framework/Storage/TutorialData.h"
#include "Framework/Sync/IStorageApi.h"
#include <atomic>
#include <csignal>
#include <gtest/gtest.h>
#include <random>
#include <sys/mman.h>
#include <sys/wait.h>
#include <thread>

// A real process with the built-in server wins and buys until it is killed. KILLS=1000 in the environment makes the
// long form of this test.
struct KillTests : testing::TestWithParam<const char*>
{
    static constexpr int StartingCoins = 1000, StartingRockets = 0, Prize = 20, Price = 15;

    // Shared with the process. What was shown to the player counts as granted; what was begun may or may not count.
    struct Tally
    {
        // A kill between the two increments may leave 8 wins begun and 7 shown. A wallet with 7 or
        // 8 then passes, while 6 means a loss and 9 a double.
        std::atomic<int> WinsBegun, WinsShown, PurchasesBegun, PurchasesShown;
        std::atomic<bool> IsPlaying;
    };

    TemporaryFolder Data;
    // The mapping stays shared across fork, so the child's counts can still be read after its
    // death. A plain member would be copied, and the parent would see none of them.
    Tally& Told =
        *new (mmap(nullptr, sizeof(Tally), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0)) Tally{};
    std::mt19937 Dice{1};

    static void SetUpTestSuite() { Log::Off(); }
    ~KillTests() override { munmap(&Told, sizeof(Tally)); }

    bool IsOnlineBuild() const { return GetParam() == std::string_view("Online"); }
    Launch LaunchOf(bool isUnplugged) const
    {
        Launch launch;
        launch.IsOnlineBuild = IsOnlineBuild();
        launch.Headless = true;
        launch.Data = Data.Path();
        launch.IsUnplugged = isUnplugged;
        return launch;
    }

    static void Win(Scope& project)
    {
        project.Get<IRecordApi>().AddRecord(BankItemsDTO({{"Level", 1}, {"Coin", Prize}})).Forget();
        project.Get<IStorageApi>().Set(project.Get<TutorialData>(), true).Forget();
    }
    static void Buy(Scope& project)
    {
        project.Get<IBankApi>().Exchange(BankItem{"Coin", Price}, BankItem{"Rocket", 1}).Forget();
    }

    [[noreturn]] void PlayForEver()
    {
        Game game(LaunchOf(false));
        const UserWallet& wallet = game.Project().Get<UserWallet>();
        Told.IsPlaying = true;
        while (true)
        {
            // Below 150 coins it wins, which leaves room for ten purchases whose price has not
            // reached the wallet yet.
            const bool wins = Dice() % 2 == 0 || wallet["Coin"] < 10 * Price;  // some may be on their way
            // Counted before the action starts: the other way round, a kill in between could leave
            // a granted win above the upper bound.
            ++(wins ? Told.WinsBegun : Told.PurchasesBegun);
            wins ? Win(game.Project()) : Buy(game.Project());
            game.Step(1.0 / 60);
            ++(wins ? Told.WinsShown : Told.PurchasesShown);
            for (auto frames = Dice() % 16; frames > 0; --frames) game.Step(1.0 / 60);
        }
    }

    // Mostly while it plays, sometimes while it starts and sends what the last run has left.
    void PlayAndKill()
    {
        // Cleared before the fork, or the value left by the last round would end the wait below at
        // once.
        Told.IsPlaying = false;
        const bool waitsForPlay = Dice() % 4 != 0;
        const auto delay = std::chrono::microseconds(Dice() % 80'000);
        const pid_t player = fork();
        ASSERT_GE(player, 0);
        // An exception that leaves this lambda ends the child, instead of unwinding into a second
        // copy of the test run.
        if (player == 0) [this]() noexcept { PlayForEver(); }();

        int status = 0;
        while (waitsForPlay && !Told.IsPlaying)
        {
            ASSERT_EQ(waitpid(player, &status, WNOHANG), 0) << "the game has ended by itself";
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        std::this_thread::sleep_for(delay);
        kill(player, SIGKILL);
        waitpid(player, &status, 0);
        // A child that crashed before the kill keeps its own exit status, so it is told apart
        // here.
        ASSERT_TRUE(WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL) << status;
    }

    // Without a network the device's wallet is checked; else the server's, which has taken its place by then.
    void CheckWallet(bool isUnplugged)
    {
        LogWatch log;
        Game game(LaunchOf(isUnplugged));
        ASSERT_EQ(game.Project().Get<OfflineDataValidator>().IsDone(), !isUnplugged);
        const UserWallet& wallet = game.Project().Get<UserWallet>();
        const int wins = wallet["Level"], purchases = wallet["Rocket"] - StartingRockets;
        ASSERT_TRUE(Told.WinsShown <= wins && wins <= Told.WinsBegun) << wins << " of " << Told.WinsShown;
        ASSERT_TRUE(Told.PurchasesShown <= purchases && purchases <= Told.PurchasesBegun) << purchases;
        // With 7 wins and 3 purchases: 1000 + 7 * 20 - 3 * 15 = 1095 coins.
        ASSERT_EQ(wallet["Coin"], StartingCoins + wins * Prize - purchases * Price);
        ASSERT_EQ(game.Project().Get<TutorialData>().VersionNo, uint64_t(wins));
        ASSERT_EQ(log.Faults(), "");
        // Both bounds become what was found. When a check with a network follows one without, the
        // server's wallet must therefore match the device's exactly.
        Told.WinsShown = Told.WinsBegun = wins;
        Told.PurchasesShown = Told.PurchasesBegun = purchases;
    }
};

TEST_P(KillTests, NothingThatWasGrantedIsLostAndNothingIsDoubled)
{
    const char* asked = std::getenv("KILLS");
    for (int left = asked ? std::atoi(asked) : 6; left > 0; --left)
    {
        SCOPED_TRACE(left);
        ASSERT_NO_FATAL_FAILURE(PlayAndKill());
        if (!IsOnlineBuild()) ASSERT_NO_FATAL_FAILURE(CheckWallet(true));
        // The offline build meets the server when 6 and 1 rounds are left, so the last round is
        // checked there whatever KILLS says.
        if (IsOnlineBuild() || left % 5 == 1) ASSERT_NO_FATAL_FAILURE(CheckWallet(false));
    }
    EXPECT_GT(Told.WinsShown, 0);
    std::cout << Told.WinsShown << " wins and " << Told.PurchasesShown << " purchases\n";
}

INSTANTIATE_TEST_SUITE_P(
    Builds, KillTests, testing::Values("OfflineFirst", "Online"), [](auto& build) { return build.param; });
