#include "MiniGames/Arcade/EffectableButton.h"
#include "MiniGames/Arcade/MiniGameWorld.h"
#include "MiniGames/PatternRepeater/PatternRepeaterManager.h"

using Concert = MiniGameWorld;

TEST_F(Concert, TheTuneGrowsByANoteAndTheFirstWrongOneEndsTheRun)
{
    auto& game = Enter<PatternRepeaterManager>(MiniGameNames::PatternRepeater);
    const auto instruments = game.Owner().AllInChildren<EffectableButton>();
    auto play = [&](int note) { instruments[size_t(note)]->Owner().Get<Button>().Click(); };
    Begin();

    std::vector<int> known;
    for (size_t length = 3; length <= 4; ++length)
    {
        play((game.Data()[0] + 1) % 4);  // not heard while the band plays
        ASSERT_TRUE(StepUntil([&] { return game.IsListening(); }));
        ASSERT_EQ(game.Data().size(), length);
        EXPECT_TRUE(std::equal(known.begin(), known.end(), game.Data().begin()));
        known = game.Data();
        for (int note : known) play(note);
    }
    ASSERT_TRUE(StepUntil([&] { return game.IsListening(); }));
    play((game.Data()[0] + 1) % 4);
    play((game.Data()[0] + 1) % 4);
    EXPECT_EQ(ClaimCoins(), 30);
    EXPECT_EQ(Errors(), "");
}
