#include "Gameplay/Pieces/Animation/PieceAnimationController.h"
#include "Gameplay/Pieces/Health/PieceHealth.h"
#include "Gameplay/Visual/Obstacles/CurtainChainView.h"
#include "Gameplay/Visual/Obstacles/CurtainView.h"
#include "Gameplay/Visual/PlayedBoard.h"

namespace
{
// The game's obstacles, each on a small board of its own.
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

constexpr char Bushes[] = R"({
    "MoveCount": 20, "Goals": [{"Id": "Grass01", "Count": 38}],
    "Board": {
        "Signs": {"Middle": {"B": "Bush", "G": "GrapeBox"}},
        "Rows": ["B . . . B", ". . . . .", ". . G . .", ". . . . .", "B . . . B"]
    }
})";
constexpr char ToasterAndJar[] = R"({
    "MoveCount": 20, "Goals": [{"Id": "Toaster", "Count": 18}, {"Id": "CookieJar", "Count": 14}],
    "Board": {
        "Signs": {"Middle": {"T": "Toaster", "j": "CookieJar"}},
        "Rows": [". . . . . .", ". T _ . j .", ". _ _ . . .", ". . . . . ."]
    }
})";

TEST_F(ObstacleViewTests, ABushEntersItsNextStateUnlessItIsOvertaken)
{
    Draw(Bushes);
    const PieceViewHandle bush = At(0, 0), other = At(4, 0);
    EXPECT_EQ(FigureOf(bush).Current(), "Blooming");
    bush->Health()->Hit();
    other->Health()->Hit();
    EXPECT_EQ(FigureOf(bush).Current(), "Shedding");

    Grid->DestroyPiece(other);
    const PieceViewHandle fresh = Grid->CreatePiece(Core::PieceId::Bush, {4, 0});
    Wait(0.5);
    EXPECT_EQ(FigureOf(bush).Current(), "Bare");
    EXPECT_EQ(FigureOf(fresh).Current(), "Blooming") << "the view's last piece was still shedding";
}

TEST_F(ObstacleViewTests, AGrapeBoxClosesExactlyWhenTheRulesSpareIt)
{
    Draw(Bushes);  // four, each of which will give at least one grass
    const PieceViewHandle box = At(2, 2);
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
    EXPECT_EQ(FigureOf(At(2, 2)).Current(), "Full");
}

TEST_F(ObstacleViewTests, AJarIsEmptyOnceItsGoalIsMetInEveryGame)
{
    Draw(ToasterAndJar);
    auto hasCookie = [&] { return At(4, 1)->Owner().Child("Moved/Body/Cookie")->LocalScale().X > 0.1f; };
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
        Grid->Click({0, 0});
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
    Draw(ToasterAndJar);
    const PieceViewHandle toaster = At(1, 1);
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
    auto* row = model.New<Core::PowerUpChange>(Core::PowerUpType::Row, Vector2Int{0, 1});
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

// A safe holds two gems. The first takes its cell; there is no other, and no plain piece that the second could replace.
TEST_F(ObstacleViewTests, AGemWithoutRoomFliesToItsCounterAtOnce)
{
    Draw(R"({
        "MoveCount": 10, "Goals": [{"Id": "Gem", "Count": 5}],
        "Board": {"Signs": {"Middle": {"3": "Box03", "S": "Safe"}}, "Rows": ["3 3", "S 3"]}
    })");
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
    Draw(R"({
        "MoveCount": 20, "Goals": [{"Id": "Ice", "Count": 2}],
        "Board": {
            "Signs": {"Top": {"i": "Ice"}, "ParentTop": {"I": "IceParent"}},
            "Rows": [".iI . . .", ".i . . .", ". . . .", ".iI .i . ."]
        },
        "NewChildData": [
            {
                "ParentId": "IceParent", "ParentIndex": [0, 0],
                "ChildLayer": "Forground", "ChildrenCoord": {"Start": [0, 0], "End": [0, 1]}
            },
            {
                "ParentId": "IceParent", "ParentIndex": [0, 3],
                "ChildLayer": "Forground", "ChildrenCoord": {"Start": [0, 3], "End": [1, 3]}
            }
        ]
    })");
    PieceView &upright = OwnerOfCover(0, 0), &lying = OwnerOfCover(0, 3);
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
    Draw(R"({
        "MoveCount": 20, "Goals": [{"Id": "CornParent", "Count": 1}],
        "Board": {
            "Signs": {
                "Middle": {"1": "CornRed", "2": "CornGreen", "3": "CornYellow"}, "ParentMiddle": {"C": "CornParent"}
            },
            "Rows": ["1C . . .", "2 . . .", "3 . . .", ". . . ."]
        },
        "NewChildData": [
            {"ParentId": "CornParent", "ParentIndex": [0, 0], "ChildrenCoord": {"Start": [0, 0], "End": [0, 2]}}
        ]
    })");
    Skeleton& cob = FigureOf(At(0, 2));
    EXPECT_EQ(cob.Current(), "Ripe");
    EXPECT_NE(cob.At("blal").Tint, FigureOf(At(0, 1)).At("blal").Tint);
    At(0, 2)->AnimationController()->Play(PieceAnimation::Destroy).Forget();
    Wait(0.05);
    EXPECT_EQ(cob.Current(), "Swelling");
    Wait(0.15);
    EXPECT_EQ(cob.Current(), "Popped");
}

TEST_F(ObstacleViewTests, ACurtainOfAnyShapeHasItsEdgesAndItsChain)
{
    using enum CurtainPart;
    // two columns of four rows, with a foot of two by two on their right
    Draw(R"({
        "MoveCount": 20, "Goals": [{"Id": "CurtainGreen", "Count": 1}],
        "Board": {
            "Signs": {"Top": {"c": "CurtainChild"}, "ParentTop": {"C": "CurtainGreen"}},
            "Rows": [".cC .c . . . .", ".c .c . . . .", ".c .c .c .c . .", ".c .c .c .c . ."]
        },
        "NewChildData": [
            {
                "Type": "Curtain", "ParentId": "CurtainGreen", "ParentIndex": [0, 0],
                "ChildLayer": "Forground", "ChildrenCoord": {"Start": [0, 0], "End": [1, 3]}, "Health": 30
            },
            {
                "Type": "Curtain", "ParentId": "CurtainGreen", "ParentIndex": [0, 0],
                "ChildLayer": "Forground", "ChildrenCoord": {"Start": [2, 2], "End": [3, 3]}, "Health": 30
            }
        ]
    })");
    const std::pair<Vector2Int, CurtainPart> cells[]{{{0, 0}, TopLeftCorner}, {{1, 0}, TopRightCorner},
        {{0, 1}, LeftCorner}, {{1, 1}, RightCorner}, {{1, 2}, Fill}, {{2, 2}, TopCorner}, {{0, 3}, DownLeftCorner},
        {{2, 3}, DownCorner}, {{3, 3}, DownRightCorner}};
    for (const auto& [cell, part] : cells)
        EXPECT_EQ(Grid->GetCell(cell)->Top()->Owner().Get<CurtainView>().Part(), part) << cell.ToString();
    auto edge = [&](Vector2Int cell) {
        return Grid->GetCell(cell)->Top()->Owner().Child("Moved/Hanging")->Position().Y;
    };
    EXPECT_NEAR(edge({0, 3}), edge({0, 0}), 0.01) << "a column is drawn up to its upper edge";
    EXPECT_GT(edge({0, 3}), edge({2, 3}));

    PieceView& curtain = OwnerOfCover(0, 0);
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

TEST_F(ObstacleViewTests, ACurtainCountsWhenItOpens)
{
    Draw(R"({
        "MoveCount": 20, "Goals": [{"Id": "CurtainGreen", "Count": 1}],
        "Board": {
            "Signs": {
                "Middle": {"g": "Green", "b": "Blue", "r": "Red"}, "Top": {"c": "CurtainChild"},
                "ParentTop": {"C": "CurtainGreen"}
            },
            "Rows": [".cC .c . . . .", ".c .c . . . .", ". . g g b r", ". . b r g r"]
        },
        "NewChildData": [{
            "Type": "Curtain", "ParentId": "CurtainGreen", "ParentIndex": [0, 0],
            "ChildLayer": "Forground", "ChildrenCoord": {"Start": [0, 0], "End": [1, 1]}, "Health": 3
        }]
    })");
    int opened = 0;
    Level->Get<Topic<Core::NeedTargetUpdate>>().Subscribe(Grid->Life(), [&](const Core::NeedTargetUpdate& update) {
        if (update.TargetId == Core::PieceId::CurtainGreen) opened += update.Count();
    });
    const Ref<PieceView> curtain = OwnerOfCover(0, 0);
    Grid->Swap({4, 2}, {4, 3});
    ASSERT_TRUE(StepUntil([&] { return curtain->IsDestroyed; }));
    Wait(0.3);
    EXPECT_EQ(opened, 0) << "the last green ones are still on their way";
    curtain->AnimationController()->Find(PieceAnimation::Destroy)->SetDynamicWaitCompleted();
    Wait(0.1);
    EXPECT_EQ(opened, 1);
    EXPECT_TRUE(Rest());
}

TEST_F(ObstacleViewTests, DucksAreStartledByAHitOnTheirOwnShelf)
{
    Draw(R"({
        "MoveCount": 20, "Goals": [{"Id": "ShelfChild", "Count": 4}],
        "Board": {
            "Signs": {"Middle": {"h": "ShelfChild"}, "ParentMiddle": {"H": "ShelfParent"}},
            "Rows": [". . . . .", "hH h . h hH", ". . . . .", ". . . . ."]
        },
        "NewChildData": [
            {"ParentId": "ShelfParent", "ParentIndex": [0, 1], "ChildrenCoord": {"Start": [0, 1], "End": [1, 1]}},
            {"ParentId": "ShelfParent", "ParentIndex": [4, 1], "ChildrenCoord": {"Start": [4, 1], "End": [3, 1]}}
        ]
    })");
    At(0, 1)->Root->AnimationController()->Play(PieceAnimation::Damage).Forget();
    Wait(0.1);
    EXPECT_EQ(FigureOf(At(1, 1)).Current(), "Startled");
    EXPECT_NE(FigureOf(At(3, 1)).Current(), "Startled");
    Wait(0.6);
    EXPECT_NE(FigureOf(At(1, 1)).Current(), "Startled");
}
}  // namespace
