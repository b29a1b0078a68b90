#include "Gameplay/Pieces/Animation/PieceAnimationController.h"
#include "Gameplay/Pieces/Health/PieceHealth.h"
#include "Gameplay/Visual/Obstacles/CurtainChainView.h"
#include "Gameplay/Visual/Obstacles/CurtainView.h"
#include "Gameplay/Visual/PlayedBoard.h"

namespace
{
// The obstacles as the game's own levels show them.
struct ObstacleViewTests : PlayedBoard
{
    static Skeleton& FigureOf(const PieceViewHandle& piece) { return *piece->Owner().FindInChildren<Skeleton>(); }
    PieceViewHandle At(int x, int y) { return Grid->GetCell(x, y)->Middle(); }
    PieceView& OwnerOfCover(int x, int y) { return *Grid->GetCell(x, y)->Top()->Root; }
    void Wait(double seconds) { Step(int(seconds / Frame)); }
    void TearDown() override { EXPECT_EQ(Log.Faults(), ""); }

    void GoalCounterShows(Core::PieceId goal, int count)
    {
        Level->Get<Topic<Core::DoneTargetUpdate>>().Publish({goal, count});
        Wait(0.5);
    }
};

TEST_F(ObstacleViewTests, ABushEntersItsNextStateUnlessItIsOvertaken)
{
    Start("18");
    const PieceViewHandle bush = At(2, 2), other = At(6, 2);
    EXPECT_EQ(FigureOf(bush).Current(), "Blooming");
    bush->Health()->Hit();
    other->Health()->Hit();
    EXPECT_EQ(FigureOf(bush).Current(), "Shedding");

    Grid->DestroyPiece(other);
    const PieceViewHandle fresh = Grid->CreatePiece(Core::PieceId::Bush, {6, 2});
    Wait(0.5);
    EXPECT_EQ(FigureOf(bush).Current(), "Bare");
    EXPECT_EQ(FigureOf(fresh).Current(), "Blooming") << "the view's last piece was still shedding";
}

TEST_F(ObstacleViewTests, AGrapeBoxClosesExactlyWhenTheRulesSpareIt)
{
    Start("18");  // four bushes, each of which will give at least one grass
    const PieceViewHandle box = At(4, 4);
    auto& goals = Level->Get<Core::GoalTracker>();
    auto need = [&](int grass) {
        goals.ExpandGoal(Core::PieceId::Grass01, grass - goals.GetRemainingGoal(Core::PieceId::Grass01));
        GoalCounterShows(Core::PieceId::Grass01, grass);
    };
    need(5);
    EXPECT_EQ(FigureOf(box).Current(), "Full");
    need(4);
    EXPECT_EQ(FigureOf(box).Current(), "Closed");
    box->Health()->Hit();
    EXPECT_EQ(FigureOf(box).Current(), "Closed");

    Grid->Replay().Forget();
    Wait(3);
    EXPECT_EQ(FigureOf(At(4, 4)).Current(), "Full");
}

TEST_F(ObstacleViewTests, AJarIsEmptyOnceItsGoalIsMetInEveryGame)
{
    Start("17");
    auto hasCookie = [&] { return At(6, 4)->Owner().Child("Moved/Body/Cookie")->LocalScale().X > 0.1f; };
    for (int game = 0; game < 2; ++game)
    {
        GoalCounterShows(Core::PieceId::CookieJar, 1);
        GoalCounterShows(Core::PieceId::Toaster, 0);
        EXPECT_TRUE(hasCookie()) << game;
        GoalCounterShows(Core::PieceId::CookieJar, 0);
        EXPECT_FALSE(hasCookie()) << game;

        auto& goals = Level->Get<Core::GoalTracker>();
        goals.ExpandGoal(Core::PieceId::CookieJar, -goals.GetRemainingGoal(Core::PieceId::CookieJar));
        const int rebuilds = Grid->Rebuilds();
        Grid->PowerUp(Core::PowerUpType::ExplodeCell);
        Grid->Click({4, 0});
        Step(5);
        Grid->ForceCancelAllAnimations();
        ASSERT_TRUE(Rest());
        EXPECT_EQ(Grid->Rebuilds(), rebuilds + 1);
        EXPECT_FALSE(hasCookie()) << "drawn anew";
        Grid->Replay().Forget();
        Wait(3);
    }
}

// One hit may still be on its way when the hit that the board model counted last has landed.
TEST_F(ObstacleViewTests, AToasterGivesAllItsBreadBeforeItGoes)
{
    Start("17");
    const PieceViewHandle toaster = At(3, 3);
    int bread = 0;
    Level->Get<Topic<Core::NeedTargetUpdate>>().Subscribe(
        Grid->Life(), [&](const Core::NeedTargetUpdate& update) { bread += update.Count(); });

    auto& model = Level->Get<Core::GridData>();
    auto hit = [&](Core::Change& parent) {
        auto* damage = model.New<Core::DamageChange>(toaster->Pointer());
        damage->AddGoal(Core::PieceId::Toaster, 1);
        parent.Add(damage);
        return damage;
    };
    auto* root = model.New<Core::NothingChange>();
    auto* row = model.New<Core::PowerUpChange>(Core::PowerUpType::Row, Vector2Int{0, 3});
    root->Add(row);
    hit(*row);
    auto* end = model.New<Core::DestroyChange>(toaster->Pointer());
    end->ForceDestroy = true;
    hit(*root)->Add(end);
    model.DeletePiece(toaster->Pointer());
    Grid->Show({.Root = Share(root), .FinalGrid = model.Clone(), .UpdateLastTree = true}, false).Forget();
    ASSERT_TRUE(Rest());
    EXPECT_FALSE(toaster);
    EXPECT_EQ(bread, 2);
}

// Their safe leaves the only free cell, and no plain piece that could turn into the second one.
TEST_F(ObstacleViewTests, AGemWithoutRoomFliesToItsCounterAtOnce)
{
    Core::LevelData level(2, 2);
    for (auto& column : level.GridInit)
        for (auto& cell : column) cell.Middle = Core::GridCellType::Box03;
    level.GridInit[0][1].Middle = Core::GridCellType::Safe;
    level.Goals.push_back({Core::PieceId::Gem, 5, false, false});
    level.SetMoveCount(10);
    level.Loaded();
    Open(level);
    int gems = 0;
    Level->Get<Topic<Core::NeedTargetUpdate>>().Subscribe(Grid->Life(), [&](const Core::NeedTargetUpdate& update) {
        EXPECT_EQ(update.TargetId, Core::PieceId::Gem);
        EXPECT_EQ(size_t(update.Count()), update.ParticlesStartPos.size());
        gems += update.Count();
    });
    while (Grid->GetCell(0, 1)->Middle()->Id() == Core::PieceId::Safe)
    {
        Grid->PowerUp(Core::PowerUpType::ExplodeCell);
        Grid->Click({0, 1});
        Step(5);
        ASSERT_TRUE(Rest());
    }
    EXPECT_EQ(Level->Get<Core::GoalTracker>().GetRemainingGoal(Core::PieceId::Gem), 4);
    EXPECT_EQ(gems, 1);
    Log.Lines.clear();  // such a board cannot be shuffled
}

TEST_F(ObstacleViewTests, IceCracksAlongItsTwoCells)
{
    Start("10");
    PieceView &upright = OwnerOfCover(0, 6), &lying = OwnerOfCover(0, 8);
    Skeleton& cracks = FigureOf(upright);
    EXPECT_EQ(cracks.Owner().LocalRotation(), -90);
    EXPECT_EQ(FigureOf(lying).Owner().LocalRotation(), 0);
    for (const char* clip : {"Whole", "Cracked", "Splitting"})
    {
        EXPECT_EQ(cracks.Current(), clip);
        upright.Health()->Hit();
    }
}

TEST_F(ObstacleViewTests, ACobPopsWhenItGoesAndNotWhenItComes)
{
    Start("12");
    Skeleton& cob = FigureOf(At(0, 8));
    EXPECT_EQ(cob.Current(), "Ripe");
    EXPECT_NE(cob.At("blal").Tint, FigureOf(At(0, 7)).At("blal").Tint);
    At(0, 8)->AnimationController()->Play(PieceAnimation::Destroy).Forget();
    Wait(0.05);
    EXPECT_EQ(cob.Current(), "Swelling");
    Wait(0.15);
    EXPECT_EQ(cob.Current(), "Popped");
}

TEST_F(ObstacleViewTests, ACurtainOfAnyShapeHasItsEdgesAndItsChain)
{
    using enum CurtainPart;
    Start("47");  // two columns of four rows, with a foot of two by two on their right
    const std::pair<Vector2Int, CurtainPart> cells[]{{{0, 5}, TopLeftCorner}, {{1, 5}, TopRightCorner},
        {{0, 6}, LeftCorner}, {{1, 6}, RightCorner}, {{1, 7}, Fill}, {{2, 7}, TopCorner}, {{0, 8}, DownLeftCorner},
        {{2, 8}, DownCorner}, {{3, 8}, DownRightCorner}};
    for (const auto& [cell, part] : cells)
        EXPECT_EQ(Grid->GetCell(cell)->Top()->Owner().Get<CurtainView>().Part(), part) << cell.ToString();
    auto edge = [&](Vector2Int cell) {
        return Grid->GetCell(cell)->Top()->Owner().Child("Moved/Hanging")->Position().Y;
    };
    EXPECT_NEAR(edge({0, 8}), edge({0, 5}), 0.01) << "a column is drawn up to its upper edge";
    EXPECT_GT(edge({0, 8}), edge({2, 8}));

    PieceView& curtain = OwnerOfCover(0, 5);
    const Ref<Skeleton> chain = FigureOf(curtain);
    EXPECT_EQ(chain->Current(), "Long");
    EXPECT_NEAR(chain->Owner().Position().X, curtain.Owner().Position().X + 0.55, 0.01);
    curtain.Owner().Get<CurtainChainView>().PlayDestroy();
    curtain.Owner().Get<CurtainChainView>().PlayHit(true);
    Grid->DestroyPiece(curtain);
    Wait(2);
    EXPECT_EQ(chain->Current(), "LongBreaks") << "it outlasts the curtain";
    Wait(0.6);
    EXPECT_FALSE(chain);
}

TEST_F(ObstacleViewTests, DucksAreStartledByAHitOnTheirOwnShelf)
{
    Start("16");
    At(1, 2)->Root->AnimationController()->Play(PieceAnimation::Damage).Forget();
    Wait(0.1);
    EXPECT_EQ(FigureOf(At(3, 2)).Current(), "Startled");
    EXPECT_NE(FigureOf(At(5, 2)).Current(), "Startled");
    Wait(0.6);
    EXPECT_NE(FigureOf(At(3, 2)).Current(), "Startled");
}
}  // namespace
