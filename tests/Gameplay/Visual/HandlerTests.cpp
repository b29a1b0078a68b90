/*
 * Plays levels and hand-built change trees on the board's view step by step, and checks that
 * pieces move, wait and vanish in the right order. Some tests act as a player: they swap with the
 * help of hints, take the tree that the swap adds to PlayingTree, and watch the statuses of its
 * changes while the loop advances. Others build changes from the model's GridData and hand them
 * straight to an animation handler, which lets them set up a situation exactly. Where Rebuilds is
 * checked, zero means that the view kept up with the model by itself.
 */
#include "Board/Changes/ChangeTreeUtils.h"
#include "Gameplay/Pieces/Health/PieceHealth.h"
#include "Gameplay/Visual/PlayedBoard.h"
#include <random>

using namespace Core;

namespace
{
struct HandlerTests : PlayedBoard
{
    // Makes one random move. If there are hints, about two in three moves follow one; the rest try
    // the neighbour to the right or below, whether or not that matches anything.
    void SwapAnywhere(std::mt19937& chance)
    {
        auto at = [&](int limit) { return int(chance() % unsigned(limit)); };
        // The braces fix the order of the two draws, x before y, so one seed gives the same cell
        // with every compiler.
        Vector2Int from{at(Grid->Width()), at(Grid->Height())};
        Vector2Int to = from + (chance() % 2 ? Vector2Int{1, 0} : Vector2Int{0, 1});
        auto hints = Hints();
        if (!hints.empty() && chance() % 3)
        {
            const HintCoordinate& hint = hints[chance() % hints.size()];
            from = hint.PieceToMove;
            to = hint.Type == HintType::MatchPiece ? hint.Coordinates.back() : hint.Coordinates.front();
        }
        // From the last column a step to the right gives x = Width, outside the board, and the
        // move is dropped. Otherwise one draw in six clicks the piece instead of swapping it.
        if (Grid->IsValid(to)) chance() % 6 ? Grid->Swap(from, to) : Grid->Click(from);
    }

    // A hint whose move makes a plain match.
    bool SwapForMatch()
    {
        for (const HintCoordinate& hint : Hints())
            if (hint.Type == HintType::MatchPiece) return Grid->Swap(hint.PieceToMove, hint.Coordinates.back());
        return false;
    }

    // Call this straight after the swap: the size is read on entry, so a tree that was added
    // earlier does not count as new. The shared pointer keeps the tree readable even when the list
    // lets go of it.
    std::shared_ptr<Change> NextTree()
    {
        size_t before = Grid->PlayingTree().size();
        EXPECT_TRUE(StepUntil([&] { return Grid->PlayingTree().size() > before; }, 1));
        return Grid->PlayingTree().empty() ? nullptr : Grid->PlayingTree().back();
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
            // The seed depends on the level alone, so a failure can be replayed: level 3 gets 3 *
            // 7 + 1 = 22, in the patient run and in the hasty one.
            std::mt19937 chance(unsigned(level) * 7u + 1);
            for (int move = 0; move < 25 && !Grid->IsGameEnded(); ++move)
            {
                SwapAnywhere(chance);
                if (isHasty) Step(1 + int(chance() % 40));
                else ASSERT_TRUE(Rest()) << move;
            }
            ASSERT_TRUE(Rest());
            ExpectLikeModel();
            // At rest nothing is left to play that could release a cell, so these flags must all
            // be down by now.
            for (const auto& cell : Grid->GetCells())
                EXPECT_FALSE(cell->IsMiddleReserved() || cell->IsBackgroundReserved() || cell->StopFill)
                    << cell->Coord.ToString();
            EXPECT_EQ(Grid->Rebuilds(), 0) << Log.Faults();
            EXPECT_EQ(Faults, 0);
            // EXPECT_EQ lets the loop go on after a failure, so the count starts afresh for the
            // next level.
            Faults = 0;
        }
}

TEST_F(HandlerTests, MatchesAfterTheSwapAndFillsAfterTheMatch)
{
    Start("1");
    ASSERT_TRUE(SwapForMatch());
    auto move = NextTree();
    ASSERT_TRUE(As<ValidMoveChange>(move.get()));
    const auto& swap = static_cast<const SwapChange&>(*move);
    // Both handles are taken before the swap plays; afterwards each cell holds the other's piece.
    PieceViewHandle from = Grid->GetPiece(swap.From()), to = Grid->GetPiece(swap.To());
    auto isBegun = [](const Change& change) { return change.Status != PlayStatus::NotPlayed; };

    double begun = Loop.Time();
    while (move->Status != PlayStatus::Completed)
    {
        EXPECT_TRUE(Grid->GetCell(swap.From()).IsMiddleReserved());  // nothing falls in meanwhile
        // The fill below the swap is started along with it and waits for its turn, while the other
        // children stay NotPlayed until the swap is completed. Any status but NotPlayed counts as
        // begun here, Pending included.
        for (const Change* change : move->SubChanges()) EXPECT_EQ(isBegun(*change), change->Type == ChangeType::Fill);
        Step();
        ASSERT_LT(Loop.Time() - begun, 1);
    }
    EXPECT_NEAR(Loop.Time() - begun, 0.2, 0.05);
    EXPECT_EQ(from->Coord(), *swap.To().Index);
    EXPECT_EQ(to->Coord(), *swap.From().Index);

    auto* fill = ChangeTreeUtils::GetDeepestChange<FillChange>(move.get());
    // A handle turns false when its piece is gone, so the loop ends at the first pop. Until then
    // the fill's first move must not have started, although the fill itself has.
    while (from && to)  // until the first of them has popped
    {
        EXPECT_EQ(fill->Moves.front().Status, PlayStatus::NotPlayed);
        Step();
        ASSERT_LT(Loop.Time() - begun, 2);
    }
    EXPECT_TRUE(Rest());
    EXPECT_EQ(Grid->Rebuilds(), 0);
}

TEST_F(HandlerTests, FallsEvenlyAndNeverOverTheNextPiece)
{
    // The largest drop within one step, over both levels. The lower bound at the end proves that
    // something fell at all.
    float fastest = 0;
    // Straight down; also sideways, from both sides into one column.
    for (auto [level, seed] : {std::pair("2", 3), std::pair("35", 11)})
    {
        Start(level, seed);
        // Where the falling pieces were a step ago, by instance id. One that has just begun to
        // fall has no entry, so there is nothing to compare it with yet.
        std::map<int, Vector2> places;
        for (int move = 0; move < 12; ++move)
        {
            ASSERT_TRUE(SwapForMatch());
            // Called just for its waiting: without it the loop below could find nothing moving yet
            // and end at once.
            NextTree();
            while (Grid->Moving)
            {
                std::map<int, Vector2> now, others;
                for (const auto& cell : Grid->GetCells())
                    if (PieceViewHandle piece = cell->Middle(); piece && !piece->IsDestroyed && !piece->Root)
                        (piece->IsMovingByFill ? now : others)[piece.InstanceId.Value] = piece->Owner().Position();
                // Falling pieces are held against each other as well as against the rest, so both
                // groups go into one map.
                others.insert(now.begin(), now.end());
                for (const auto& [piece, place] : now)
                {
                    for (const auto& [other, its] : others)
                        if (other != piece)
                            EXPECT_GT((place - its).Length(), Grid->CellSize() * 0.7f) << piece << " over " << other;
                    auto before = places.find(piece);
                    if (before == places.end()) continue;
                    // Down is towards smaller y; the 0.001 allows for rounding.
                    EXPECT_LE(place.Y, before->second.Y + 0.001f) << piece;
                    fastest = std::max(fastest, before->second.Y - place.Y);
                }
                places = std::move(now);
                Step();
            }
        }
    }
    EXPECT_GT(fastest, 0.1f);
    EXPECT_LT(fastest, 0.3f);  // no jumps
}

// A box with two points of health shows the first hit before it goes.
TEST_F(HandlerTests, HitsBeforeItDestroys)
{
    Start("1");
    auto& model = Level->Get<GridData>();
    PieceViewHandle box = Grid->CreatePiece(PieceId::Box02, PieceView::NoCell);
    ASSERT_TRUE(box->Health());
    box->Health()->CurrentHealth = 2;
    auto* root = model.New<NothingChange>();
    auto* destroy = model.New<DestroyChange>(PiecePointer{box.InstanceId, {}});
    auto* hit = model.New<DamageChange>(PiecePointer{box.InstanceId, {}});
    // The destruction stands before the hit in the tree, so simply playing the children in
    // sequence would fail the checks below.
    root->Add(destroy);
    root->Add(hit);
    std::shared_ptr<Change> tree = Share<Change>(root);
    (void)tree->CancellationToken();
    AnimationHandler* handler = AnimationHandler::GetHandler(Level->All<AnimationHandler>(), ChangeType::Nothing);
    Task<> playing = handler->Play(*Grid, tree);
    // No step has run yet: the hit is applied within the call to Play, and takes the health from 2
    // to 1.
    EXPECT_EQ(box->Health()->CurrentHealth, 1);
    EXPECT_FALSE(box->IsDestroyed);
    Step(2);
    // After two steps the piece may be gone or just marked as destroyed. The handle has to be
    // empty once the task has ended.
    EXPECT_TRUE(!box || box->IsDestroyed);
    EXPECT_TRUE(StepUntil([&] { return !playing.IsPending(); }, 3));
    EXPECT_FALSE(box);
    EXPECT_EQ(playing.Status(), TaskStatus::Succeeded);
}

// The view that flies may show another piece before it has landed: when the board is made anew, or the level begins so.
TEST_F(HandlerTests, AFlightEndsWithItsPiece)
{
    struct Trails : IEndGameTrailFactory
    {
        explicit Trails(Scope& scope) : Of(scope) {}
        EndGameTrail& Create() override
        {
            auto& tree = Of.Get<SceneTree>();
            return tree.Make(Of, tree.Root(), "Trail").Add<EndGameTrail>();
        }
        Scope& Of;
    } trails(*Project);
    Start("1", 1, [&](Scope& level) { level.Provide<IEndGameTrailFactory>(trails); });
    const AnimationHandler& handler = *Level->All<AnimationHandler>().front();
    for (bool isCurved : {false, true})
    {
        PieceViewHandle piece = Grid->GetCell(0, 0)->Middle();
        PieceView& view = *piece;
        PieceId kind = view.Id();
        Task<> flight = isCurved ? handler.PlayCurveMove(view, {5, 5, 0}) : handler.PlayLinearMove(view, {5, 5, 0});
        Step(3);
        EXPECT_NE(view.GetVisualParent().LocalPosition(), Vector3());
        Grid->DestroyPiece(piece);
        PieceViewHandle next = Grid->CreatePiece(kind, {0, 0});
        // The grid gives the same view to the new piece of the same kind. That is what makes the
        // test tell: a flight that went on would now carry off the wrong piece.
        ASSERT_EQ(next.Get(), &view);
        Step(3);
        EXPECT_EQ(view.GetVisualParent().LocalPosition(), Vector3());
        // A flight that is cut short still counts as succeeded, so whoever awaits it simply goes
        // on.
        EXPECT_EQ(flight.Status(), TaskStatus::Succeeded);
        EXPECT_FALSE(view.GetVisualParent().Child("Trail"));
    }
}

// The player's last move still has to lift a piece from which this one lets it fall again.
TEST_F(HandlerTests, WaitsForAPieceThatHasToComeAndFallBack)
{
    Start("1");
    constexpr Vector2Int above{4, 2}, place{4, 3}, below{4, 4};
    Grid->GetCell(place)->RemovePiece(PieceLayer::Middleground)->Owner().SetActive(false);
    PieceViewHandle piece = Grid->GetCell(below)->Middle(), next = Grid->GetCell(above)->Middle();

    auto& model = Level->Get<GridData>();
    auto* fill = model.New<FillChange>(model.Clone());
    // The move names {4, 3} as its start, but the piece still lies in {4, 4}, where the move is to
    // end. The fill must not take that for a finished move.
    fill->AddMove({piece.InstanceId, place}, below);
    fill->AddMove({next.InstanceId, above}, place);
    auto* match = model.New<MatchChange>();
    match->AddCell({piece.InstanceId, below});
    fill->Add(match);
    Task<> playing = AnimationHandler::GetHandler(Level->All<AnimationHandler>(), ChangeType::Fill)
                         ->Play(*Grid, Share<Change>(fill));
    Step(30);
    for (const MoveData& move : fill->Moves) EXPECT_EQ(move.Status, PlayStatus::NotPlayed) << move.ToString();
    EXPECT_EQ(match->Status, PlayStatus::Pending);

    // Does by hand what the earlier move still owed: the piece goes up to {4, 3}. Now it can fall
    // back to {4, 4} and be matched, and the next one follows from {4, 2} to {4, 3}.
    Grid->GetCell(below)->RemovePiece(piece);
    Grid->GetCell(place)->AddPiece(piece);
    EXPECT_TRUE(StepUntil([&] { return !playing.IsPending(); }, 3));
    EXPECT_FALSE(piece);
    EXPECT_EQ(next->Coord(), place);
}
