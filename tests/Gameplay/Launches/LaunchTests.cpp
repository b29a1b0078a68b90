#include "Gameplay/Launches/BoardDimmer.h"
#include "Gameplay/Pieces/Health/PieceHealth.h"
#include "Gameplay/Visual/ActiveDiscoCounts.h"
#include "Gameplay/Visual/PlayedBoard.h"
#include "Gameplay/Visual/VisualLockedPieces.h"
#include <map>
#include <random>

using namespace Core;

namespace
{
// Boards strewn with boosters, in pairs and alone.
struct LaunchTests : PlayedBoard
{
    std::mt19937 Chance;

    int Below(size_t limit) { return int(Chance() % unsigned(limit)); }

    void Strew(const std::string& address, unsigned seed, int boosters = 12)
    {
        static constexpr std::array kinds{GridCellType::RocketHorizontal, GridCellType::RocketVertical,
            GridCellType::Bomb, GridCellType::Propeller, GridCellType::Disco};
        Chance.seed(seed);
        LevelData data = *Project->Get<Assets>().Load<LevelData>("levels/" + address);
        for (LevelGoalData& goal : data.Goals) goal.Count += 500;
        data.SetMoveCount(60);
        for (int i = 0, tries = 0; i < boosters && tries < 500; ++tries)
        {
            GridInitData& cell = data.GridInit[size_t(Below(size_t(data.Width)))][size_t(Below(size_t(data.Height)))];
            if (cell.Middle != GridCellType::Normal) continue;
            cell.Middle = kinds[size_t(Below(kinds.size()))];
            ++i;
        }
        Open(data, int(seed));
        Grid->AnimationFault.Subscribe(Grid->Life(), [this](const AnimationFaulted&) { ++Faults; });
        Log.Lines.clear();
    }

    // The board model says so itself where a fill has left a match lying.
    std::string Errors()
    {
        std::erase_if(
            Log.Lines, [](const LogLine& line) { return line.Text.starts_with("Full grid scan after fill"); });
        return Log.Faults();
    }

    std::vector<Vector2Int> Boosters() const
    {
        std::vector<Vector2Int> places;
        for (const auto& cell : Grid->GetCells())
            if (PieceViewHandle piece = cell->Middle(); piece && piece->Type() == PieceType::Booster && !cell->Top())
                places.push_back(cell->Coord);
        return places;
    }

    // A pair when there is one, else one alone: tapped, or swapped with what lies beside it.
    std::string LaunchOne()
    {
        std::vector<Vector2Int> places = Boosters();
        if (places.empty()) return "";
        std::ranges::shuffle(places, Chance);
        auto name = [&](Vector2Int place) { return NameOf(Grid->GetCell(place)->Middle()->Id()) + place.ToString(); };
        for (Vector2Int from : places)
            for (Vector2Int step : {Vector2Int{1, 0}, Vector2Int{0, 1}})
                if (std::ranges::find(places, from + step) != places.end())
                {
                    std::string what = name(from) + " with " + name(from + step);
                    Grid->Swap(from, from + step);
                    return what;
                }
        std::string what = name(places.front());
        Vector2Int beside = places.front() + Vector2Int{1, 0};
        if (Below(2) && Grid->IsValid(beside)) Grid->Swap(places.front(), beside);
        else Grid->Click(places.front());
        return what;
    }
};
}  // namespace

// Every kind of booster and pair, at rest and in the middle of the last launch: the views are never made anew.
TEST_F(LaunchTests, LeaveTheBoardAsTheModelHasIt)
{
    int launches = 0;
    for (bool isHasty : {false, true})
        for (const char* level : {"1", "3", "6", "9", "12", "15", "18", "20"})
            for (unsigned seed = 1; seed <= 3; ++seed)
            {
                Strew(level, seed);
                std::string course =
                    std::string("level ") + level + ", seed " + std::to_string(seed) + (isHasty ? ", hasty: " : ": ");
                for (int move = 0; move < 10; ++move)
                {
                    std::string what = LaunchOne();
                    if (what.empty()) break;
                    course += what + "; ";
                    ++launches;
                    if (isHasty) Step(1 + Below(70));
                    else ASSERT_TRUE(Rest()) << course;
                    if (Grid->Rebuilds()) break;
                }
                ASSERT_TRUE(Rest()) << course;
                ExpectLikeModel();
                EXPECT_EQ(Grid->Rebuilds(), 0) << course << Errors();
                EXPECT_EQ(Errors(), "") << course;
            }
    EXPECT_GE(launches, 200);
}

// One sees it race along its line: everything goes when the rocket is there, and the fill waits for its end.
TEST_F(LaunchTests, ARocketBreaksWhatItPasses)
{
    LevelData data = *Project->Get<Assets>().Load<LevelData>("levels/1");
    data.GridInit[1][5].Middle = GridCellType::RocketHorizontal;
    Open(data, 1);
    std::vector<PieceViewHandle> row;
    for (int x = 0; x < Grid->Width(); ++x) row.push_back(Grid->GetCell(x, 5)->Middle());
    std::vector<double> gone(row.size(), -1);
    Grid->Click({1, 5});
    ASSERT_TRUE(StepUntil([&] {
        for (size_t x = 0; x < row.size(); ++x)
            if (gone[x] < 0 && (!row[x] || row[x]->IsDestroyed)) gone[x] = Loop.Time();
        EXPECT_TRUE(gone.back() >= 0 || !Grid->GetCell(0, 5)->Middle() || Grid->GetCell(0, 5)->Middle() == row[0]);
        return !Grid->Moving && Grid->DebugMoveNum() == 1;
    }));
    for (size_t x = 3; x < row.size(); ++x) EXPECT_NEAR(gone[x] - gone[2], double(x - 2) / 15.15, 0.02) << x;
    EXPECT_NEAR(gone[0], gone[2], 0.02);
}

// A level cannot place the rockets that a disco makes: they come to a random cell.
TEST_F(LaunchTests, NothingFallsInBehindARocketThatADiscoHasMade)
{
    for (unsigned seed = 1; seed <= 6; ++seed)
    {
        SCOPED_TRACE(seed);
        Open(*Project->Get<Assets>().Load<LevelData>("levels/1"), int(seed));
        const Task<> placing = Grid->GetBoosterAtStart({PieceId::RocketHorizontalMadeByDisco}, false);
        ASSERT_TRUE(StepUntil([&] { return !placing.IsPending(); }));
        ASSERT_EQ(Boosters().size(), 1u);
        const Vector2Int rocket = Boosters().front();
        std::map<int, PieceViewHandle> others;
        for (int x = 0; x < Grid->Width(); ++x)
            if (x != rocket.X) others[x] = Grid->GetCell(x, rocket.Y)->Middle();
        const auto isStruck = [](const auto& other) { return !other.second || other.second->IsDestroyed; };
        Grid->Click(rocket);
        ASSERT_TRUE(StepUntil([&] {
            if (std::ranges::all_of(others, isStruck)) return true;
            for (const auto& [x, piece] : others)
                if (const PieceViewHandle there = Grid->GetCell(x, rocket.Y)->Middle()) EXPECT_EQ(there, piece);
            return false;
        }));
    }
}

// It spreads in a ring, and shakes what it only damages a cell before it gets there.
TEST_F(LaunchTests, ABombsBlastSpreads)
{
    LevelData data = *Project->Get<Assets>().Load<LevelData>("levels/1");
    data.GridInit[4][4].Middle = GridCellType::Bomb;
    data.GridInit[6][4].Middle = GridCellType::Box02;
    Open(data, 1);
    const PieceViewHandle near = Grid->GetCell(3, 4)->Middle(), diagonal = Grid->GetCell(3, 3)->Middle(),
                          far = Grid->GetCell(2, 4)->Middle(), box = Grid->GetCell(6, 4)->Middle();
    auto isHit = [&](const PieceViewHandle& piece) {
        return !piece || piece->IsDestroyed || (piece == box && piece->Health()->CurrentHealth == 1);
    };
    const std::array watched{near, diagonal, far, box};
    std::array hit{-1.0, -1.0, -1.0, -1.0};
    Grid->Click({4, 4});
    ASSERT_TRUE(StepUntil([&] {
        for (size_t i = 0; i < watched.size(); ++i)
            if (hit[i] < 0 && isHit(watched[i])) hit[i] = Loop.Time();
        return std::ranges::none_of(hit, [](double time) { return time < 0; });
    }));
    EXPECT_NEAR(hit[1] - hit[0], 0.041, 0.02);
    EXPECT_NEAR(hit[2] - hit[0], 0.1, 0.02);
    EXPECT_NEAR(hit[3] - hit[0], 0, 0.02);
}

// A rocket clears its row meanwhile: what lies above waits until the disco is done with its targets.
TEST_F(LaunchTests, NothingFallsWhileADiscoPointsAtItsTargets)
{
    constexpr Vector2Int disco{4, 2}, beside{5, 2}, rocket{1, 5};
    for (GridCellType partner : {GridCellType::Normal, GridCellType::Bomb})
    {
        LevelData data = *Project->Get<Assets>().Load<LevelData>("levels/1");
        data.GridInit[rocket.X][rocket.Y].Middle = GridCellType::RocketHorizontal;
        data.GridInit[disco.X][disco.Y].Middle = GridCellType::Disco;
        data.GridInit[beside.X][beside.Y].Middle = partner;
        Open(data, 1);
        const auto& counts = Level->Get<ActiveDiscoCounts>();
        const auto& locked = Level->Get<VisualLockedPieces>();
        Grid->Click(rocket);
        Grid->Swap(disco, beside);
        ASSERT_TRUE(StepUntil([&] { return counts.StopFill(); }));

        bool isRowEmpty = false, hasLocked = false;
        ASSERT_TRUE(StepUntil([&] {
            for (const auto& cell : Grid->GetCells())
            {
                EXPECT_FALSE(cell->Middle() && cell->Middle()->IsMovingByFill) << cell->ToString();
                hasLocked = hasLocked || locked.IsLocked(cell->Coord);
            }
            isRowEmpty = isRowEmpty || !Grid->GetCell(rocket)->Middle();
            return !counts.StopFill();
        }));
        EXPECT_TRUE(isRowEmpty) << NameOf(partner);
        EXPECT_TRUE(hasLocked) << NameOf(partner);
        ASSERT_TRUE(Rest());
        ExpectLikeModel();
        EXPECT_EQ(Errors(), "");
        for (const auto& cell : Grid->GetCells()) EXPECT_FALSE(locked.IsLocked(cell->Coord));
    }
}

TEST_F(LaunchTests, WhatADiscoTakesShinesUntilTheNightIsOver)
{
    LevelData data = *Project->Get<Assets>().Load<LevelData>("levels/1");
    data.GridInit[4][4].Middle = GridCellType::Disco;
    Open(data, 1);
    auto isLit = [](const PieceViewHandle& piece) {
        return piece->Owner().FindInChildren<Sprite>()->Layer == "Effects";
    };
    std::vector<PieceViewHandle> lit;
    Grid->Swap({4, 4}, {5, 4});
    ASSERT_TRUE(StepUntil([&] {
        const bool isNight = Grid->Owner().FindInChildren<BoardDimmer>();
        for (const PieceViewHandle& piece : lit) EXPECT_EQ(isLit(piece), isNight) << piece.ToString();
        if (!isNight) return lit.size() > 3;
        for (const auto& cell : Grid->GetCells())
            if (PieceViewHandle piece = cell->Middle();
                piece && isLit(piece) && std::ranges::find(lit, piece) == lit.end())
                lit.push_back(piece);
        return false;
    }));
}

TEST_F(LaunchTests, APieceThatOutlivesTwoNightsInARowIsPutBack)
{
    Open(*Project->Get<Assets>().Load<LevelData>("levels/1"), 1);
    const auto looks = Project->Get<Assets>().Load<Template>("effects/board-dimmer");
    const PieceViewHandle piece = Grid->GetCell(4, 4)->Middle();
    const std::string& layer = piece->Owner().FindInChildren<Sprite>()->Layer;
    const std::string usual = layer;
    for (int night = 0; night < 2; ++night)
    {
        const Ref<BoardDimmer> dimmer = BoardDimmer::Dim(looks, Grid->Owner());
        EXPECT_EQ(BoardDimmer::Dim(looks, Grid->Owner()).Get(), dimmer.Get()) << "two at once share the night";
        dimmer->Light(piece);
        EXPECT_NE(layer, usual);
        dimmer->End();
        dimmer->End();
    }
    ASSERT_TRUE(StepUntil([&] { return !Grid->Owner().FindInChildren<BoardDimmer>(); }));
    EXPECT_EQ(layer, usual);
}

// The twin propeller that a level may place. Unlike a bomb it strikes everything at once.
TEST_F(LaunchTests, APropellerThatStaysStrikesAtOnceAndSetsOffOthersAfterwards)
{
    LevelData data = *Project->Get<Assets>().Load<LevelData>("levels/1");
    data.GridInit[2][4].Middle = GridCellType::PropellerPropeller;
    data.GridInit[4][4].Middle = GridCellType::RocketVertical;
    Open(data, 1);

    const std::array watched{
        Grid->GetCell(1, 4)->Middle(), Grid->GetCell(2, 6)->Middle(), Grid->GetCell(4, 0)->Middle()};
    std::array gone{-1.0, -1.0, -1.0};
    Grid->Click({2, 4});
    ASSERT_TRUE(StepUntil([&] {
        for (size_t i = 0; i < watched.size(); ++i)
            if (gone[i] < 0 && (!watched[i] || watched[i]->IsDestroyed)) gone[i] = Loop.Time();
        return !Grid->Moving && Grid->DebugMoveNum() == 1;
    }));
    const auto [beside, farther, byRocket] = gone;
    EXPECT_EQ(beside, farther);
    EXPECT_GT(byRocket, beside + 0.05);
    ExpectLikeModel();
    EXPECT_EQ(Grid->Rebuilds(), 0);
    EXPECT_EQ(Errors(), "");
}

// The strong ground is only hit, and waits for the bow tie over it that goes at the same time.
TEST_F(LaunchTests, AnyPairGoesOffOnCoveredGround)
{
    using enum GridCellType;
    for (GridCellType one : {RocketHorizontal, Bomb, Propeller, Disco})
        for (GridCellType other : {RocketVertical, Bomb, Propeller, Disco})
        {
            LevelData level(7, 7);
            level.GridInit[3][3] = {.Middle = one};
            level.GridInit[4][3] = {.Bottom = Grass02, .Middle = other, .Top = BowTie};
            level.SetMoveCount(9);
            level.Goals.push_back({PieceId::Grass01, 9, false, false});
            level.SpawnablePieces = {PieceId::Blue, PieceId::Green, PieceId::Red, PieceId::Yellow};
            level.Loaded();
            GridView& grid = Open(level);
            grid.Swap({3, 3}, {4, 3});
            Step();
            EXPECT_TRUE(grid.Moving && Rest());
            EXPECT_EQ(grid.Rebuilds(), 0) << NameOf(one) << " with " << NameOf(other) << Errors();
        }
}

// Whatever is on its way then belongs to a board that is gone.
TEST_F(LaunchTests, EndWithTheLevel)
{
    for (unsigned seed = 1; seed <= 12; ++seed)
    {
        Strew("3", seed);
        for (int i = 0; i < 3; ++i)
        {
            LaunchOne();
            Step(5 + Below(40));
        }
        Grid = nullptr;
        Level = {};
        Step(200);
        EXPECT_EQ(Errors(), "") << seed;
    }
}
