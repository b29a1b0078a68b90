#include "Board/Matching/HintCoordinate.h"
#include "Gameplay/BoardWorld.h"

using namespace Core;

namespace
{
// Somebody who plays without waiting: the next move comes while the last ones still play.
// `--gtest_random_seed=N` plays other moves on other boards.
struct PlayTests : BoardWorld
{
    const int Seed = GTEST_FLAG_GET(random_seed);
    Core::Random Dice{Seed + 1};
    std::vector<std::string> Moves;  // to repeat what went wrong

    // Enough moves, and goals that are never reached.
    LevelData Endless(const std::string& address)
    {
        LevelData level = *Project->Get<Assets>().Load<LevelData>(address);
        level.SetMoveCount(100000);
        for (LevelGoalData& goal : level.Goals) goal.Count += 100000;
        return level;
    }

    // Obstacles and boosters that no level has side by side, under covers and above ground, between holes and droppers.
    // Some boards come to have no room for a move.
    LevelData Mixed()
    {
        using enum GridCellType;
        static const std::vector<GridCellType> obstacles{Box02, Box03, BlueBox1, ColorBox, LightBulb, CookieJar, Owl,
            Balloon, Egg, Vase02, PumpkinPot, Pig, Frog, Rock, Bush, Flower, GrapeBox, BeeNest, Safe, Stone, DrillRed},
            covers{Chain1, Chain2, Honey, BowTie, Bee}, grounds{Grass01, Grass02, FlowerGrass};
        static const std::vector<GridCellType> boosters{Bomb, Disco, Propeller, RocketHorizontal, RocketVertical};
        LevelData level(Dice.Next(6, 10), Dice.Next(6, 11));
        const GridCellType kinds[]{Dice.Choose(obstacles), Dice.Choose(obstacles), Dice.Choose(obstacles)},
            cover = Dice.Choose(covers), ground = Dice.Choose(grounds);
        for (auto& column : level.GridInit)
            for (auto& cell : column)
                if (int kind = Dice.Next(40); kind < 3) cell = {.Middle = kind ? None : DroppingCell};
                else
                    cell = {.Bottom = Dice.Next(6) ? None : ground,
                        .Middle = kind < 9    ? kinds[kind % 3]
                                  : kind < 13 ? Dice.Choose(boosters)
                                              : Normal,
                        .Top = kind >= 9 && kind < 12 ? cover : None};
        std::vector<GridCellType> wanted{kinds[0], kinds[1], kinds[2], cover, ground};
        for (int i = 0; i < 6; ++i) PlaceLarge(level, wanted);
        const auto& pieces = *Project->Get<BoardAssets>().Pieces;
        std::set<PieceId> goals;
        for (GridCellType kind : wanted) goals.insert(pieces.GetPieceData(ToPieceId(kind))->TargetId());
        for (PieceId goal : goals) level.Goals.push_back({goal, 100000, false, false});
        level.SetMoveCount(100000);
        level.SpawnablePieces = {PieceId::Blue, PieceId::Green, PieceId::Red, PieceId::Yellow};
        level.Loaded();
        return level;
    }

    // One that spans several cells, if it finds room there. Ice and curtains cover what lies in the middle.
    void PlaceLarge(LevelData& level, std::vector<GridCellType>& placed)
    {
        using enum GridCellType;
        struct Large
        {
            GridCellType Owner;
            Vector2Int Size;
            std::vector<GridCellType> Parts;
        };
        static const std::vector<Large> kinds{{Cupboard, {2, 2}, {}}, {Cupboard2, {2, 2}, {}}, {Cake, {2, 2}, {}},
            {Toaster, {2, 2}, {}}, {PotionBlueParent, {2, 2}, {}},
            {PotionParent, {2, 2}, {PotionRed, PotionGreen, PotionYellow, PotionBlue}},
            {CornParent, {1, 3}, {CornRed, CornGreen, CornYellow}}, {MetalTube, {4, 1}, {MetalTubeChild}},
            {ShelfParent, {3, 1}, {ShelfChild}}, {Soil, {3, 2}, {SoilChild}}, {IceParent, {2, 2}, {Ice}},
            {CurtainRed, {3, 2}, {CurtainChild}}};
        const auto& [owner, size, parts] = Dice.Choose(kinds);
        const Vector2Int first{Dice.Next(level.Width), Dice.Next(level.Height)}, last = first + size - Vector2Int{1, 1};
        if (!level.IsCoordValid(last)) return;
        std::vector<GridInitData*> cells;
        for (int x = first.X; x <= last.X; ++x)
            for (int y = first.Y; y <= last.Y; ++y) cells.push_back(&level.GridInit[size_t(x)][size_t(y)]);
        if (std::ranges::any_of(cells, [](auto* cell) { return cell->Middle != Normal || cell->Top != None; })) return;

        const bool isCurtain = owner == CurtainRed, isCover = isCurtain || owner == IceParent;
        for (size_t i = 0; i < cells.size(); ++i)
            (isCover ? cells[i]->Top : cells[i]->Middle) = parts.empty() ? Empty : parts[i % parts.size()];
        (parts.empty() ? cells[0]->Middle : isCover ? cells[0]->ParentTop : cells[0]->ParentMiddle) = owner;
        placed.push_back(owner == ShelfParent ? ShelfChild : owner);  // as levels ask for them
        if (parts.empty()) return;
        level.NewChildData.push_back({.Type = isCurtain ? ChildType::Curtain : ChildType::Normal,
            .ParentId = ToPieceId(owner),
            .ParentIndex = first,
            .ChildLayer = isCover ? PieceLayer::Forground : PieceLayer::Middleground,
            .ChildrenCoord = {first, last},
            .Health = 8});
    }

    void MakeMove(GridView& grid)
    {
        auto at = [&] { return Vector2Int{Dice.Next(grid.Width()), Dice.Next(grid.Height())}; };
        int what = Dice.Next(100);
        if (what < 4) grid.PowerUp(PowerUpType(Dice.Next(4)));
        if (what < 15) return Tap(grid, at());
        if (what < 30)
            for (const auto& cell : grid.GetCells())
                if (PieceViewHandle piece = cell->Middle(); piece && piece->Type() == PieceType::Booster)
                    return Tap(grid, cell->Coord);
        std::vector<HintCoordinate> hints;
        grid.Services().GridController.GetHint(hints);
        Vector2Int from = at(), to = from + (Dice.Next(2) ? Vector2Int{1, 0} : Vector2Int{0, 1});
        if (!hints.empty() && what < 90)
        {
            const HintCoordinate& hint = Dice.Choose(hints);
            from = hint.PieceToMove;
            to = hint.Type == HintType::MatchPiece ? hint.Coordinates.back() : hint.Coordinates.front();
        }
        if (!grid.IsValid(to)) return;
        Moves.push_back("swap " + from.ToString() + " " + to.ToString());
        grid.Swap(from, to);
    }
    void Tap(GridView& grid, Vector2Int at)
    {
        Moves.push_back("tap " + at.ToString());
        grid.Click(at);
    }

    void Play(GridView& grid, int moves)
    {
        while (moves-- > 0)
        {
            MakeMove(grid);
            Step(Dice.Next(4) == 0 ? Dice.Next(150) : Dice.Next(25));
        }
    }
    std::string Errors()
    {
        std::string errors;
        for (const LogLine& line : std::exchange(Log.Lines, {}))
            if (line.Level == LogLevel::Error && line.Text != "Failed to shuffle") errors += line.Text + "\n";
        return errors;
    }
    bool Settle(GridView& grid)
    {
        return StepUntil([&] { return !grid.Moving; }, 60);
    }

    // What the counters over the board were told, and what the model has counted.
    void ExpectCounted(const std::vector<LevelGoalData>& atStart, std::map<PieceId, int>& told)
    {
        for (const LevelGoalData& goal : Level->Get<GoalTracker>().GetGoals())
        {
            const int start = std::ranges::find(atStart, goal.Id, &LevelGoalData::Id)->Count;
            EXPECT_EQ(told[goal.Id], goal.Incremental ? goal.Count - start : start - goal.Count) << NameOf(goal.Id);
        }
    }

    void PlayRounds(const LevelData& level, int seed, int rounds = 20)
    {
        GridView& grid = Open(level, seed);
        const std::vector<LevelGoalData> goals = Level->Get<GoalTracker>().GetGoals();
        std::map<PieceId, int> told;
        Level->Get<Topic<NeedTargetUpdate>>().Subscribe(grid.Life(), [&](const NeedTargetUpdate& update) {
            told[update.TargetId] += update.Count();
            EXPECT_GE(int(update.ParticlesStartPos.size()), update.Count())
                << NameOf(update.TargetId) << ": each flies to its counter from somewhere";
        });
        for (int round = 0; round < rounds && !HasFailure(); ++round)
        {
            Moves.clear();
            Play(grid, 10);
            ASSERT_TRUE(Settle(grid));
            ExpectLikeModel();
            ExpectCounted(goals, told);
            EXPECT_EQ(grid.Rebuilds(), 0);
            EXPECT_EQ(Errors(), "");
        }
        if (!HasFailure()) return;
        for (const std::string& move : Moves) std::cout << move << "\n";
    }
};
}  // namespace

TEST_F(PlayTests, TheBoardFollowsTheModelWhateverIsPlayed)
{
    for (const std::string& address : Project->Get<Assets>().In("levels"))
    {
        SCOPED_TRACE(address);
        if (PlayRounds(Endless(address), 7 * Seed + 7); HasFailure()) break;
    }
}

TEST_F(PlayTests, AnyObstaclesCanLieSideBySide)
{
    for (int game = 0; game < 40 && !HasFailure(); ++game)
    {
        SCOPED_TRACE(game);
        Dice = Core::Random(40 * Seed + game);
        PlayRounds(Mixed(), game, 2);
    }
}

// Their boards run out of moves while pieces still fall and frogs are about to climb.
TEST_F(PlayTests, AShuffleHasItsTurnAmongWhatFallsAndClimbs)
{
    for (int dice : {519, 540})
    {
        Dice = Core::Random(dice);
        for (const char* address : {"levels/1", "levels/10"}) PlayRounds(Endless(address), 7 * dice + 3);
    }
}

TEST_F(PlayTests, NoMoveWaitsForAShuffle)
{
    for (int seed = 0; seed < 20; ++seed)
    {
        GridView& grid = Open(Endless("levels/1"), seed);
        int before = grid.DebugMoveNum();
        Tap(grid, {3, 3});
        MakeMove(grid);
        Step(seed);
        grid.PowerUp(PowerUpType::Shuffle);
        Step(1 + seed);
        grid.PowerUp(PowerUpType::Shuffle);
        Tap(grid, {3, 3});
        MakeMove(grid);
        Step(5);
        EXPECT_GE(grid.DebugMoveNum(), before + 4);
        ASSERT_TRUE(Settle(grid));
        ExpectLikeModel();
        EXPECT_EQ(grid.Rebuilds(), 0);
        EXPECT_EQ(Errors(), "");
    }
}

// Some are played on with more moves, and every other time the player skips the fireworks.
TEST_F(PlayTests, AWonLevelShowsTheModelsLastBoard)
{
    for (int game = 0; game < 12 && !HasFailure(); ++game)
    {
        SCOPED_TRACE(game);
        Dice = Core::Random(20 * Seed + game);
        LevelData level = Mixed();
        level.Goals.resize(1);
        level.Goals.front().Count = 1 + Dice.Next(4);
        level.SetMoveCount(10);
        GridView& grid = Open(level, game);
        int movesLeft = -1;
        Level->Get<Topic<BeforeMovePlay>>().Subscribe(grid.Life(), [&](const BeforeMovePlay& move) {
            if (movesLeft >= 0 || !move.GridResult->IsWin) return;
            movesLeft = move.GridResult->RemainingMoves;
            grid.PlayOutWin();
        });
        for (int move = 0; move < 60 && movesLeft < 0; ++move)
        {
            MakeMove(grid);
            Step(1 + Dice.Next(25));
            if (movesLeft < 0 && grid.IsGameEnded() && Settle(grid)) grid.GetExtraMoveBonus({.MovesCount = 5});
        }
        if (movesLeft < 0) continue;

        const bool isSkipped = game % 2;
        if (isSkipped) Step(Dice.Next(100));
        else ASSERT_TRUE(Settle(grid));
        if (isSkipped) grid.ForceCancelAllAnimations();
        while (movesLeft-- > 0) grid.ConsumeRemainingMoves(isSkipped).Forget();
        ASSERT_TRUE(isSkipped || Settle(grid));
        Task<> end = grid.LaunchRemainingBoosters(isSkipped);
        ASSERT_TRUE(StepUntil([&] { return !end.IsPending(); }, isSkipped ? 0 : 60));
        ExpectLikeModel();
        ASSERT_TRUE(Settle(grid));
        Step(60);  // what was cut short touches nothing
        ExpectLikeModel();
        EXPECT_EQ(Errors(), "");
    }
}

TEST_F(PlayTests, ALevelEndsInTheMiddleOfAnythingAndLeavesNothing)
{
    size_t waiting = Loop.Waiting(), objects = Project->Get<SceneTree>().Root().Children().size();
    for (int frames = 0; frames < 100; ++frames)
    {
        GridView& grid = Open(Endless("levels/" + std::to_string(1 + frames % 20)), frames);
        Play(grid, 3);
        Step(frames);
        Grid = nullptr;
        Level.reset();
        Step(2);
        ASSERT_TRUE(StepUntil([&] { return Loop.Waiting() <= waiting; }, 3)) << frames;  // its sounds may fade away
        ASSERT_EQ(Project->Get<SceneTree>().Root().Children().size(), objects);
        ASSERT_EQ(Errors(), "") << frames;
    }
}
