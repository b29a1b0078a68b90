#include "App/GameWorld.h"
#include "Common/Sound/AudioVolumeSettings.h"
#include "Engine/Data/Files.h"
#include "Gameplay/Core/Pieces/BoardAssets.h"
#include "Gameplay/Simulation/Player.h"

struct ProgressTests : GameWorld
{
    const std::filesystem::path Wallet = Data / "player" / "wallet_get.json";

    std::string Saved() const
    {
        Files files(Data, Data);
        return files.Read(Wallet).value_or("");
    }
};

TEST_F(ProgressTests, ChoicesOutlastTheGameHoweverItEnds)
{
    Get<AudioVolumeSettings>().SetVolume("MusicVolume", 0, 0, true);
    Step(90);
    Start();  // without a word to the old one
    EXPECT_EQ(Get<AudioVolumeSettings>().GetVolume("MusicVolume"), 0);
    EXPECT_EQ(Get<AudioVolumeSettings>().GetVolume("SoundVolume"), 1);
    Get<AudioVolumeSettings>().SetVolume("MusicVolume", 1, 0, true);
    Running->Quit();
    Start();
    EXPECT_EQ(Get<AudioVolumeSettings>().GetVolume("MusicVolume"), 1);
}

// The game may be killed in any frame of a win: what it earned counts once, and the next start adds nothing.
TEST_F(ProgressTests, AWinCountsOnceHoweverTheGameEnds)
{
    OpenMenu();
    const int coins = Get<UserWallet>()["Coin"];
    GridView& board = OpenLevel(1);
    Core::Player player(Core::Player::Style::Hint, board.Owner().In().Get<Core::BoardAssets>(), 1);
    while (!board.IsGameEnded())
    {
        Core::Command move = player.Next(board.Owner().In().Get<Core::LevelModel>());
        move.What == Core::Command::Kind::Swap ? board.Swap(move.From, move.To) : board.Click(move.From);
        Step(2);
        if (!board.IsGameEnded()) StepUntil([&] { return !board.Moving; });
    }
    ASSERT_TRUE(board.Result().IsWin);

    std::vector<std::string> states{Saved()};  // every one that a kill could leave on disk
    for (int frame = 0; frame < 60 * 60; ++frame)
    {
        Step();
        if (std::string now = Saved(); now != states.back()) states.push_back(now);
    }
    const int earned = Get<UserWallet>()["Coin"];
    EXPECT_GT(earned, coins);
    EXPECT_EQ(Get<UserWallet>()["Level"], 1);
    EXPECT_EQ(Errors(), "");

    int before = coins;
    for (const std::string& state : states)
    {
        Running.reset();
        Files(Data, Data).Write(Wallet, state);
        Start();
        OpenMenu();
        Step(60);
        int now = Get<UserWallet>()["Coin"];
        EXPECT_GE(now, before);
        EXPECT_LE(now, earned);
        if (state.empty()) EXPECT_EQ(Get<UserWallet>()["Level"], 0);
        before = now;
    }
    EXPECT_EQ(before, earned);
}
