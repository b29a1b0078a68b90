#include "Gameplay/Pieces/Health/PieceStateChanger.h"
#include "Gameplay/Visual/Changes/SelectPieceAnimation.h"
#include "Gameplay/Visual/PlayedBoard.h"
#include "Gameplay/Visual/VisualLockedPieces.h"

using namespace Core;

namespace
{
// Single changes, made by hand, on a board at rest.
struct ChangeTests : PlayedBoard
{
    GridData& Model() { return Level->Get<GridData>(); }
    const AnimationHandler& Handler(ChangeType type = ChangeType::Nothing)
    {
        return *AnimationHandler::GetHandler(Level->All<AnimationHandler>(), type);
    }
    Task<> Play(Change* change)
    {
        return const_cast<AnimationHandler&>(Handler(change->Type)).Play(*Grid, Share(change));
    }
    void Show(Change* move)  // as one of the player's moves
    {
        GridResult result;
        result.Root = Share(move);
        result.FinalGrid = Model().Clone();
        result.RemainingGoals = std::make_shared<std::vector<LevelGoalData>>();
        result.UpdateLastTree = true;
        Grid->Show(result, false).Forget();
    }
    bool End(const Task<>& playing, double seconds = 3)
    {
        return StepUntil([&] { return !playing.IsPending(); }, seconds);
    }
    CellView& Cell(Vector2Int at) { return *Grid->GetCell(at); }
    PieceViewHandle At(Vector2Int at) { return Cell(at).Middle(); }
    NewPieceData New(PieceId id, Vector2Int at, PieceLayer layer = PieceLayer::Middleground)
    {
        NewPieceData piece;
        piece.Id = id;
        piece.InstanceId = Model().NewInstanceId();
        piece.Index = at;
        piece.Layer = layer;
        return piece;
    }
};
using Views = std::vector<PieceViewHandle>;
Task<> Keep(Task<Views> found, std::shared_ptr<Views> here) { *here = co_await found; }

constexpr Vector2Int place{2, 3}, beside{3, 3}, above{2, 2};
}  // namespace

TEST_F(ChangeTests, GoalsFlyFromThePiecesThatCount)
{
    Start("1");
    std::vector<NeedTargetUpdate> told;
    Level->Get<Topic<NeedTargetUpdate>>().Subscribe(
        Grid->Life(), [&](const NeedTargetUpdate& update) { told.push_back(update); });
    std::vector<PieceViewHandle> pieces{At({0, 0}), At({1, 0}), At({2, 0}), At({3, 0})};
    auto* match = Model().New<MatchChange>();
    match->AddGoal(pieces[0]->TargetId(), 5);
    match->AddGoal(PieceId::Coin, 3);
    Grid->DestroyPiece(pieces[2]);

    EXPECT_TRUE(Handler().ApplyGoalChange(*match, pieces));
    EXPECT_EQ(told.at(0).Count(), 4);
    EXPECT_EQ(told.at(0).ParticlesStartPos.size(), 3u) << "one of them has no view any more";
    EXPECT_TRUE(Handler().ApplyGoalChange(*match, pieces[0]));
    EXPECT_FALSE(Handler().ApplyGoalChange(*match, pieces[0]));
    EXPECT_TRUE(Handler().ApplyCoinGoalChange(*match, *pieces[1]));
    EXPECT_FALSE(Handler().ApplyCoinGoalChange(*match, *pieces[1]));
    ASSERT_EQ(told.size(), 3u);
    EXPECT_EQ(told[2].TargetId, PieceId::Coin);
    EXPECT_EQ(told[2].ParticlesStartPos, std::vector(3, pieces[1]->Owner().Position()));

    for (Vector2Int cell : {Vector2Int{4, 4}, {5, 4}, {4, 5}, {5, 5}}) Grid->DestroyPiece(At(cell));
    PieceViewHandle cupboard = Grid->CreatePiece(PieceId::Cupboard, {4, 4});
    auto* destroy = Model().New<DestroyChange>(cupboard.Pointer());
    destroy->AddGoal(PieceId::Cupboard, 1);
    EXPECT_TRUE(Handler().ApplyGoalChange(*destroy, cupboard));
    Vector3 first = cupboard->Owner().Position(), from = told.at(3).ParticlesStartPos.at(0);
    EXPECT_NEAR(from.X - first.X, Grid->CellSize() / 2, 0.01) << "from the middle of its cells";
    EXPECT_NEAR(first.Y - from.Y, Grid->CellSize() / 2, 0.01);
}

TEST_F(ChangeTests, WaitsOnlyForPiecesThatSomebodyMakes)
{
    Start("1");
    Grid->DestroyPiece(At(beside));
    CellView::Reservation kept = Cell(beside).ReserveMiddleSlot();
    auto* earlier = Model().New<NothingChange>();
    auto* destroy = Model().New<DestroyChange>(At(place).Pointer());
    NewPieceData coming = New(PieceId::Red, beside);
    destroy->AddPieceToCreate(coming);
    earlier->Add(destroy);
    earlier->Add(Model().New<CreatePieceChange>(New(PieceId::Red, above)));  // it plays on: the cell is taken
    Show(earlier);

    auto memory = std::make_shared<ChangeMemory>();  // that of another move
    auto* own = memory->New<NothingChange>();
    PiecePointer made{coming.InstanceId, beside}, never{Model().NewInstanceId(), beside};
    auto ready = Handler().WaitForPiecesToBeReady(*Grid, {never, made, At(above).Pointer()}, Share<Change>(own));
    auto forced = Handler().WaitForPiecesToBeReady(*Grid, {never}, Share<Change>(own), true);
    Step(10);
    EXPECT_TRUE(ready.IsPending());
    kept.Release();
    ASSERT_TRUE(StepUntil([&] { return !ready.IsPending(); }, 3));
    auto found = std::make_shared<Views>();
    Keep(ready, found).Forget();
    EXPECT_EQ(*found, (Views{At(beside), At(above)}));
    EXPECT_TRUE(forced.IsPending());
    Grid->CreatePiece(PieceId::Red, PieceView::NoCell, never.Id);
    Step();
    EXPECT_TRUE(forced.IsPending()) << "it is not in its row";
}

TEST_F(ChangeTests, CreatesAPieceOnceItsCellIsFree)
{
    Start("1");
    for (bool isCancelled : {false, true})
    {
        if (At(place)) Grid->DestroyPiece(At(place));
        CellView::Reservation kept = Cell(place).ReserveMiddleSlot();
        auto* creation = Model().New<CreatePieceChange>(New(PieceId::Bomb, place));
        auto* fill = Model().New<FillChange>(Model().Clone());
        auto* later = Model().New<DamageChange>(At(above).Pointer());
        creation->Add(later);
        creation->Add(fill);
        (void)creation->CancellationToken();
        Task<> playing = Play(creation);
        Step(5);
        EXPECT_FALSE(At(place));
        EXPECT_EQ(creation->Status, PlayStatus::Pending);
        EXPECT_NE(fill->Status, PlayStatus::NotPlayed) << "what falls does not wait";
        EXPECT_EQ(later->Status, PlayStatus::NotPlayed);
        if (isCancelled) creation->ForceCancelTree();
        kept.Release();
        EXPECT_TRUE(End(playing));
        EXPECT_EQ(bool(At(place)), !isCancelled);
        EXPECT_EQ(creation->Status == PlayStatus::Completed, !isCancelled);
    }
}

TEST_F(ChangeTests, ClimbsOnePairAfterTheOther)
{
    Start("1");
    constexpr Vector2Int empty{4, 2}, alone{4, 3};
    Grid->DestroyPiece(At(empty));
    Grid->DestroyPiece(At(above));
    PieceViewHandle booster = Grid->CreatePiece(PieceId::Bomb, above), piece = At(place), second = At(alone);
    auto* climb = Model().New<BackwardMoveChange>();
    climb->Add(piece.Pointer(), booster.Pointer());
    climb->Add(second.Pointer(), PiecePointer{Model().NewInstanceId(), empty});
    double begun = Loop.Time();
    Task<> playing = Play(climb);
    ASSERT_TRUE(StepUntil([&] { return piece->Coord() == above; }, 1));
    const double first = Loop.Time() - begun;
    EXPECT_NEAR(first, 0.12, 0.05);
    EXPECT_EQ(At(place), booster) << "it does not go off: it stays between the others";
    EXPECT_EQ(second->Coord(), alone);
    EXPECT_TRUE(End(playing));
    EXPECT_NEAR(Loop.Time() - begun, 2 * first, 0.05);
    EXPECT_EQ(second->Coord(), empty);
    EXPECT_FALSE(At(alone));
}

TEST_F(ChangeTests, ClimbsAfterARefusedSwapHasSwungBack)
{
    Start("1");
    PieceViewHandle piece = At(place), other = At(beside);
    auto* refused = Model().New<MatchFailedChange>(piece.Pointer(), other.Pointer());
    auto* climb = Model().New<BackwardMoveChange>();
    climb->Add(piece.Pointer(), At(above).Pointer());
    refused->Add(climb);
    const Vector2 home = piece->Owner().Position(), neighbour = other->Owner().Position();
    Task<> playing = Play(refused);
    Step(9);
    EXPECT_LT((Vector2(piece->Owner().Position()) - neighbour).Length(), 0.05f);
    EXPECT_LT((Vector2(other->Owner().Position()) - home).Length(), 0.05f);
    EXPECT_TRUE(End(playing));
    EXPECT_EQ(piece->Coord(), above);
    EXPECT_EQ(Vector2(other->Owner().Position()), neighbour);
}

TEST_F(ChangeTests, ShowsStatesAfterWhatCausedThem)
{
    Start("1");
    Grid->DestroyPiece(At(place));
    PieceViewHandle box = Grid->CreatePiece(PieceId::ColorBox, place);
    PieceStateChanger& states = *box->StateChanger();
    EXPECT_TRUE(End(Play(Model().New<DamagableStateChange>(box.Pointer(), 2)), 0));
    EXPECT_EQ(states.CurrentState(), 2);

    for (bool isGone : {false, true})
    {
        auto* hit = Model().New<HitChange>(box.Pointer());
        hit->Add(Model().New<DamagableStateChange>(box.Pointer(), isGone ? 4 : 3));
        Task<> playing = Play(hit);
        Step(5);
        EXPECT_EQ(states.CurrentState(), isGone ? 3 : 2);
        EXPECT_EQ(hit->Status, PlayStatus::Playing);
        if (isGone) Grid->DestroyPiece(box);
        Step(3);
        EXPECT_EQ(states.CurrentState(), 3);
        EXPECT_EQ(playing.Status(), TaskStatus::Succeeded);
    }
    EXPECT_TRUE(End(Play(Model().New<HitChange>(box.Pointer())), 0)) << "there is nothing to hit";
}

// Two pieces leave something behind in the same cell, and one more that a later move has taken back.
TEST_F(ChangeTests, WhatPiecesLeaveBehindComesInTurn)
{
    Start("1");
    std::vector<NeedTargetUpdate> told;
    Level->Get<Topic<NeedTargetUpdate>>().Subscribe(
        Grid->Life(), [&](const NeedTargetUpdate& update) { told.push_back(update); });
    constexpr Vector2Int target{4, 4};
    NewPieceData never = New(PieceId::Red, target);
    NewPieceData first = New(PieceId::Grass01, target, PieceLayer::Background), second = first;
    second.InstanceId = Model().NewInstanceId();
    second.UpdateTarget = true;
    second.TargetPieceId = PieceId::Grass01;
    auto* root = Model().New<NothingChange>();
    auto* late = Model().New<DestroyChange>(At(place).Pointer());
    late->AddPieceToCreate(second);
    auto* early = Model().New<DestroyChange>(At(beside).Pointer());
    early->AddPieceToCreate(first);
    early->AddPieceToCreate(never);
    early->AddNeverCreate(never.InstanceId);
    root->Add(late);
    root->Add(early);
    Show(root);

    PieceViewHandle there = At(target);
    ASSERT_TRUE(StepUntil([&] { return bool(Cell(target).Bottom()); }, 2));
    EXPECT_EQ(Cell(target).Bottom().InstanceId, first.InstanceId);
    ASSERT_TRUE(StepUntil([&] { return early->Status == PlayStatus::Completed; }, 1));
    EXPECT_EQ(At(target), there);
    EXPECT_FALSE(Grid->IsValid(never.InstanceId) || Cell(target).StopFill || Cell(target).IsMiddleReserved());
    EXPECT_NE(late->Status, PlayStatus::Completed);
    Grid->DestroyPiece(Cell(target).Bottom());
    ASSERT_TRUE(StepUntil([&] { return bool(Cell(target).Bottom()); }, 2));
    EXPECT_EQ(Cell(target).Bottom().InstanceId, second.InstanceId);
    ASSERT_EQ(told.size(), 1u);
    EXPECT_EQ(told[0].Count(), -1) << "one more to collect";
}

TEST_F(ChangeTests, ADrillBreaksOutInItsOwnColour)
{
    Start("1");
    Grid->DestroyPiece(At(place));
    auto* destroy = Model().New<DestroyChange>(Grid->CreatePiece(PieceId::DrillBlue, place).Pointer());
    destroy->ForceDestroy = true;
    NewPieceData out = New(PieceId::DrillVerticalInSky, place, PieceLayer::Sky);
    destroy->AddPieceToCreate(out);
    Show(destroy);
    ASSERT_TRUE(StepUntil([&] { return Grid->IsValid(out.InstanceId); }, 2));
    SceneObject& drill = Grid->GetPiece({out.InstanceId, place})->Owner();
    EXPECT_EQ(drill.Child("Moved/Body/Picture")->Get<Sprite>().Shown->Address, "pieces/drill-blue");
}

TEST_F(ChangeTests, APieceGoesAfterItsLidAndOnlyOnce)
{
    Start("1");
    PieceViewHandle piece = At(place), lid = Grid->CreatePiece(PieceId::Chain1, place);
    auto* destroy = Model().New<DestroyChange>(piece.Pointer());
    auto* after = Model().New<HitChange>(At(beside).Pointer());
    destroy->Add(after);
    Task<> playing = Play(destroy), again;
    Step(30);
    EXPECT_FALSE(piece->IsDestroyed);
    Grid->DestroyPiece(lid);
    double opened = Loop.Time();
    ASSERT_TRUE(StepUntil([&] { return piece->IsDestroyed; }, 1));
    EXPECT_NEAR(Loop.Time() - opened, 0.5, 0.05);
    Log.Lines.clear();
    again = Play(Model().New<DestroyChange>(piece.Pointer()));
    EXPECT_FALSE(again.IsPending());
    EXPECT_EQ(Log.Faults(), piece.ToString() + " is being destroyed already\n");
    EXPECT_EQ(after->Status, PlayStatus::NotPlayed);
    EXPECT_TRUE(End(playing));
    EXPECT_FALSE(piece || At(place));
    EXPECT_EQ(after->Status, PlayStatus::Completed);
}

// Wherever a destruction is cut off, it keeps no cell closed and puts nothing on the board that was made anew.
TEST_F(ChangeTests, ACancelledDestructionLeavesNothingBehind)
{
    for (int frames : {0, 2, 6, 10, 14})
    {
        SCOPED_TRACE(frames);
        Start("1");
        PieceViewHandle grass =
            Grid->CreatePiece(PieceId::Grass01, place, PieceInstanceId::None, PieceLayer::Background);
        auto* destroy = Model().New<DestroyChange>(At(place).Pointer());
        destroy->AddPieceToCreate(New(PieceId::Grass01, place, PieceLayer::Background));
        destroy->AddPieceToCreate(New(PieceId::Red, place));
        destroy->AddPieceToCreate(New(PieceId::Red, beside));
        (void)destroy->CancellationToken();
        Task<> playing = Play(destroy);
        Step(frames);
        destroy->ForceCancelTree();
        Grid->DestroyPiece(grass);
        EXPECT_TRUE(End(playing, 1));
        EXPECT_FALSE(Cell(place).Bottom());
        for (Vector2Int at : {place, beside})
            EXPECT_FALSE(Cell(at).StopFill || Cell(at).IsMiddleReserved() || Cell(at).IsBackgroundReserved());
    }
}

TEST_F(ChangeTests, ASelectionLastsUntilTheNext)
{
    struct Tile : Component, IMergeBackground
    {
        void SetState(PieceAnimation state) override { State = state; }
        PieceAnimation State = PieceAnimation::Idle;
    };
    Start("1");
    using enum PieceAnimation;
    Project->Get<ComponentTypes>().Add<Tile>();
    std::vector<Tile*> tiles;
    for (Vector2Int at : {place, beside, above}) tiles.push_back(&Cell(at).Background->Add<Tile>());
    auto states = [&] { return std::vector{tiles[0]->State, tiles[1]->State, tiles[2]->State}; };
    PiecePointer one = At(place).Pointer(), two = At(beside).Pointer(), three = At(above).Pointer();

    EXPECT_FALSE(Play(Model().New<SelectPieceChange>(one, std::span(&two, 1))).IsPending());
    EXPECT_EQ(states(), (std::vector{Selected, Hint, Idle}));
    At(place)->GetVisualParent().SetLocalPosition({1, 1, 0});  // dragged
    (void)Play(Model().New<SelectPieceChange>(three, std::span<PiecePointer>()));
    EXPECT_EQ(states(), (std::vector{Idle, Idle, Selected}));
    EXPECT_EQ(At(place)->GetVisualParent().LocalPosition(), Vector3());
    (void)Play(Model().New<SelectPieceChange>(std::nullopt, std::span<PiecePointer>()));
    EXPECT_EQ(states(), (std::vector{Idle, Idle, Idle}));
}

TEST_F(ChangeTests, ACascadeIsHeardClimbing)
{
    Start("1");
    auto sound = Project->Get<Assets>().Load<AudioPlayer>("sounds/match");
    sound->SetSingleton(true);
    sound->SetAllowInterrupt(false);
    auto hear = [&](bool isAuto) {  // the clip that a match plays
        EXPECT_TRUE(End(Play(Model().New<MatchChange>(isAuto))));
        int clip = sound->PlayNow(0).ClipIndex();
        sound->StopSingleton();
        Step(60);
        return clip;
    };
    const int last = int(sound->GetClips().size()) - 1;
    EXPECT_EQ(hear(false), 0);
    for (int step = 0; step <= last + 1; ++step) EXPECT_EQ(hear(true), std::min(step, last));
    EXPECT_EQ(hear(false), 0);
    Level->Get<Topic<AfterMovePlay>>().Publish({std::make_shared<GridResult>()});
    EXPECT_EQ(hear(true), 0);
}

TEST_F(ChangeTests, PiecesGatherInAFreeCellAndBecomeOne)
{
    struct Record : IViewProgressionData
    {
        bool OnPieceDestroyed(const std::string& piece, int count) override
        {
            Counted += piece + " " + std::to_string(count) + ", ";
            return false;
        }
        bool OnBoosterCreated(const std::string& booster, int count) override
        {
            return OnPieceDestroyed(booster, count);
        }
        std::string Counted;
    } record;
    Start("1", 1, [&](Scope& level) { level.Provide<IViewProgressionData>(record); });
    PieceViewHandle one = At(place), two = At(beside), other = At(above);
    std::string kind = NameOf(two->Id());
    auto* merge = Model().New<MergeChange>(
        New(PieceId::PropellerMadeByDisco, above), std::array{one.Pointer(), two.Pointer()}, false);
    auto* root = Model().New<NothingChange>();
    root->Add(merge);
    Task<> playing = Play(root);
    Step(30);
    EXPECT_EQ(merge->Status, PlayStatus::Pending) << "another piece lies in the centre";
    Grid->DestroyPiece(other);
    Step();
    EXPECT_EQ(one->Coord(), PieceView::NoCell);
    double begun = Loop.Time();
    ASSERT_TRUE(StepUntil([&] { return bool(At(above)); }, 1));
    EXPECT_NEAR(Loop.Time() - begun, 0.2, 0.05);
    EXPECT_TRUE(At(above)->UserCreated);
    EXPECT_FALSE(one || two);
    EXPECT_EQ(record.Counted, kind + " 2, Propeller 1, ");
    EXPECT_TRUE(End(playing));
}

// A piece without a launch of its own goes off all at once.
TEST_F(ChangeTests, APlainLaunchLeavesItsPieceBehindWhenItHasGone)
{
    for (bool isCancelled : {false, true})
    {
        Start("1");
        PieceViewHandle booster = At(place);
        auto* launch = Model().New<LaunchChange>(booster.Pointer());
        launch->PieceToCreate = New(PieceId::Egg, place);
        auto* destroy = Model().New<DestroyChange>(At(beside).Pointer());
        launch->Add(destroy);
        auto* root = Model().New<NothingChange>();
        root->Add(launch);
        (void)root->CancellationToken();
        Task<> playing = Play(root);
        EXPECT_EQ(destroy->Status, PlayStatus::Playing);
        EXPECT_TRUE(booster && !At(place)) << "it has left its cell, but not the screen";
        if (isCancelled) root->ForceCancelTree();
        EXPECT_TRUE(End(playing));
        EXPECT_EQ(bool(At(place)), !isCancelled);
        EXPECT_EQ(bool(booster), isCancelled);
    }
}

TEST(VisualLockedPiecesTests, TheFirstToLetGoFreesACellForAll)
{
    VisualLockedPieces locks;
    PiecePointer one{{1}, place}, two{{2}, place};
    locks.Lock(one, place);
    locks.Lock(one, place);
    locks.Lock(two, place);
    locks.Lock(two, beside);
    locks.Unlock({{3}, place});
    EXPECT_TRUE(locks.IsLocked(place));
    locks.Unlock(one);
    EXPECT_FALSE(locks.IsLocked(place));
    EXPECT_TRUE(locks.IsLocked(beside));
    locks.Unlock(two);
    EXPECT_FALSE(locks.IsLocked(beside));
}
