#include "Gameplay/Visual/PlayedBoard.h"

using namespace Core;

namespace
{
struct HandlerTests : PlayedBoard
{
    void SwapAnywhere(std::mt19937& chance)
    {
        auto at = [&](int limit) { return int(chance() % unsigned(limit)); };
        Vector2Int from{at(Grid->Width()), at(Grid->Height())};
        Vector2Int to = from + (chance() % 2 ? Vector2Int{1, 0} : Vector2Int{0, 1});
        auto hints = Hints();
        if (!hints.empty() && chance() % 3)
        {
            const HintCoordinate& hint = hints[chance() % hints.size()];
            from = hint.PieceToMove;
            to = hint.Type == HintType::MatchPiece ? hint.Coordinates.back() : hint.Coordinates.front();
        }
        if (Grid->IsValid(to)) chance() % 6 ? Grid->Swap(from, to) : Grid->Click(from);
    }
};
}  // namespace

// The views are never made anew, however fast the player is.
TEST_F(HandlerTests, PlaysEveryLevelWithoutAMistake)
{
    for (bool isHasty : {false, true})
        for (int level = 1; level <= 20; ++level)
        {
            SCOPED_TRACE("level " + std::to_string(level) + (isHasty ? ", hasty" : ""));
            Start(std::to_string(level), level);
            std::mt19937 chance(unsigned(level) * 7u);
            for (int move = 0; move < 25 && !Grid->IsGameEnded(); ++move)
            {
                SwapAnywhere(chance);
                if (isHasty) Step(1 + int(chance() % 40));
                else ASSERT_TRUE(Rest()) << move;
                if (Grid->Rebuilds()) { ADD_FAILURE() << "move " << Grid->DebugMoveNum() << "\n" << Log.Faults(); break; }
            }
            ASSERT_TRUE(Rest());
            ExpectLikeModel();
            EXPECT_EQ(Grid->Rebuilds(), 0) << Log.Faults();
            EXPECT_EQ(Faults, 0);
            Faults = 0;
        }
}
