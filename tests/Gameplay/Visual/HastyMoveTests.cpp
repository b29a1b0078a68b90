/*
 * Starts changes while others still play, or while the cells are not yet as the changes expect
 * them, and checks which one waits for which. The tests build swaps, fills, matches and
 * destructions from the model's GridData and start them either singly through Play or as a whole
 * tree through Grid->Show. A change names a piece by its instance id and the cell it is expected
 * in, so it can speak of a cell that the piece has yet to reach. Clear empties a cell by hand in
 * the middle of a test, which is often what lets a waiting change go on.
 */
#include "Gameplay/Visual/PlayedBoard.h"

using namespace Core;

namespace
{
// What a player makes who does not wait: changes that begin while earlier ones still play on the same pieces.
struct HastyMoveTests : PlayedBoard
{
    GridData& Model() { return Level->Get<GridData>(); }
    // Picks the handler by the change's own type and starts it without going through Grid->Show.
    // The task comes back while the change still plays, so a test can run several side by side.
    Task<> Play(Change* change)
    {
        AnimationHandler* handler = AnimationHandler::GetHandler(Level->All<AnimationHandler>(), change->Type);
        return handler->Play(*Grid, Share(change));
    }
    // False if the task is still pending at the limit, so a change that waits for something that
    // does not come fails its test instead of hanging it.
    bool End(const Task<>& playing)
    {
        return StepUntil([&] { return !playing.IsPending(); }, 3);
    }
    PieceViewHandle At(Vector2Int cell) const { return Grid->GetCell(cell)->Middle(); }
    // The first cell says whose id is taken now, the second where the change is to expect that
    // piece. With {3, 3} and {2, 3} it is the piece that lies in {3, 3} at this moment, spoken of
    // as if it had already moved to {2, 3}.
    PiecePointer PointerAt(Vector2Int cell, Vector2Int later) const { return {At(cell).InstanceId, later}; }
    PiecePointer PointerAt(Vector2Int cell) const { return PointerAt(cell, cell); }
    void Clear(Vector2Int cell) { Grid->DestroyPiece(At(cell)); }
    // Checks the cell and the drawn position separately, because a piece can belong to its new
    // cell before it has arrived there on screen. Depth is left out of the distance.
    void ExpectInItsPlace(const PieceViewHandle& piece, Vector2Int cell)
    {
        EXPECT_EQ(piece->Coord(), cell);
        Vector3 away = piece->Owner().Position() - Grid->GetWorldPosition(cell, PieceLayer::Middleground);
        EXPECT_LT(Vector2(away).Length(), 0.01f) << piece.ToString() << " lies beside its cell";
    }
};
}  // namespace

// It may be a booster that flies off over the same gap.
TEST_F(HastyMoveTests, APieceIsHiddenInAGapOnlyUntilItHasFallenThrough)
{
    constexpr Vector2Int above{1, 0}, below{1, 3};
    // Column 1 has a gap in rows 1 and 2, so a fall from {1, 0} to {1, 3} leads right through it.
    Draw(R"({"MoveCount": 20, "Board": {"Rows": [". . .", ". - .", ". - .", ". . ."]}})");
    Clear(below);
    PieceViewHandle piece = At(above);
    const auto masks = [&] { return piece->Owner().FindInChildren<Renderer>()->Masks; };
    auto* fill = Model().New<FillChange>(Model().Clone());
    fill->AddMove(PointerAt(above), below);
    Task<> filling = Play(fill);
    // The piece takes its new coordinate before its fall is over, so the mask must still be on at
    // this moment. It has to be off when the task ends.
    ASSERT_TRUE(StepUntil([&] { return piece->Coord() == below; }, 1));
    EXPECT_EQ(masks(), MaskMode::Outside);
    EXPECT_TRUE(End(filling));
    ExpectInItsPlace(piece, below);
    EXPECT_EQ(masks(), MaskMode::Ignored);
}

TEST_F(HastyMoveTests, RefusedSwapsLeaveAPieceInItsCellWhileAnotherStillMovesIt)
{
    constexpr Vector2Int left{2, 3}, right{3, 3}, below{2, 4};
    // Both kinds of refusal are tried at four points of the first swap, from its very start to 11
    // steps in. Neither may change which piece ends in which cell.
    for (bool isNudge : {false, true})
        for (int frames : {0, 4, 8, 11})
        {
            SCOPED_TRACE(frames);
            Start("1");
            PieceViewHandle moved = At(right), other = At(left), next = At(below);
            Task<> swap = Play(Model().New<ValidMoveChange>(PointerAt(left), PointerAt(right)));
            Step(frames);
            // These pointers look ahead: the piece from {3, 3} is expected in {2, 3}, where the
            // first swap is taking it, and the refused swap is to happen between there and {2, 4}.
            PiecePointer from = PointerAt(right, left), to = PointerAt(below);
            // The cast gives the conditional operator one common type for two different change
            // classes.
            Task<> refused = Play(isNudge ? static_cast<Change*>(Model().New<MoveFailedChange>(from, to))
                                          : Model().New<MatchFailedChange>(from, to));
            EXPECT_TRUE(End(swap) && End(refused));
            ExpectInItsPlace(moved, left);
            ExpectInItsPlace(other, right);
            ExpectInItsPlace(next, below);
        }
}

TEST_F(HastyMoveTests, ACellGoesFromSwapToSwapBeforeAnythingFallsIntoIt)
{
    constexpr Vector2Int empty{2, 3}, middle{3, 3}, last{4, 3}, above{3, 2};
    Start("1");
    Clear(empty);
    PieceViewHandle first = At(middle), second = At(last), falling = At(above);
    // A pointer without an id stands for an empty cell. The second swap is told that {3, 3} is
    // empty although its piece is still there: the first swap is to take it to {2, 3}.
    Task<> one = Play(Model().New<ValidMoveChange>(PointerAt(middle), PiecePointer{{}, empty}));
    Task<> two = Play(Model().New<ValidMoveChange>(PointerAt(last), PiecePointer{{}, middle}));
    auto* fill = Model().New<FillChange>(Model().Clone());
    // This fall aims at {3, 3} as well, which comes free between the two swaps. It must not slip
    // in there, or the second swap would find its target taken.
    fill->AddMove(PointerAt(above), middle);
    Task<> filling = Play(fill);
    // The fill is not awaited, since it cannot end here: the second swap has filled {3, 3} again,
    // and the move stays NotPlayed.
    EXPECT_TRUE(End(one) && End(two));
    ExpectInItsPlace(first, empty);
    ExpectInItsPlace(second, middle);
    ExpectInItsPlace(falling, above);
    EXPECT_EQ(fill->Moves.front().Status, PlayStatus::NotPlayed);
}

// It is younger than the piece that falls, but it was there before it fell.
TEST_F(HastyMoveTests, NothingFallsPastWhatIsStillToLieInItsWay)
{
    constexpr Vector2Int place{2, 4}, above{2, 3}, broken{5, 5};
    Start("1");
    Clear(place);
    PieceViewHandle falling = At(above);
    auto* fill = Model().New<FillChange>(Model().Clone());
    auto* destroy = Model().New<DestroyChange>(PointerAt(broken));
    // Breaking {5, 5} leaves a gem in {2, 4}, far from the break but in the very cell that the
    // piece above is to fall into. The cell is empty at the start, so nothing but the gem still to
    // come can hold the fall back.
    NewPieceData left{
        .Id = PieceId::Gem, .InstanceId = Model().NewInstanceId(), .Index = place, .Layer = PieceLayer::Middleground};
    destroy->AddPieceToCreate(left);
    fill->Add(destroy);
    fill->AddMove(PointerAt(above), place);
    Task<> filling = Play(fill);
    ASSERT_TRUE(StepUntil([&] { return bool(At(place)); }, 3));
    EXPECT_EQ(At(place).InstanceId, left.InstanceId);
    // With the gem gone the cell is free for good, and the fall that waited can take place.
    Clear(place);
    EXPECT_TRUE(End(filling));
    ExpectInItsPlace(falling, place);
}

// The box leaves something in a cell through which another piece is still to fall.
TEST_F(HastyMoveTests, AMatchWaitsForWhatCameFirstWhereItLeavesSomething)
{
    constexpr Vector2Int place{2, 4}, above{2, 3}, broken{4, 4};
    Start("1");
    PieceViewHandle falling = At(above);
    auto* fill = Model().New<FillChange>(Model().Clone());
    // The target still holds its first piece, so this fall cannot begin until the test clears the
    // cell.
    fill->AddMove(PointerAt(above), place);
    auto* match = Model().New<MatchChange>(true);
    for (Vector2Int cell : {Vector2Int{3, 5}, Vector2Int{4, 5}, Vector2Int{5, 5}}) match->AddCell(PointerAt(cell));
    // The matched cells lie in row 5, away from the fall. What ties the match to it is this
    // destruction at {4, 4}, which leaves a gem in {2, 4}, so the whole match has to wait.
    auto* destroy = Model().New<DestroyChange>(PointerAt(broken));
    NewPieceData left{
        .Id = PieceId::Gem, .InstanceId = Model().NewInstanceId(), .Index = place, .Layer = PieceLayer::Middleground};
    destroy->AddPieceToCreate(left);
    match->Add(destroy);
    fill->Add(match);
    Task<> filling = Play(fill);
    Step(30);
    EXPECT_FALSE(match->WillChangeBePlayed());
    Clear(place);
    // The coordinate alone would not do, because it changes before the piece has landed. Clearing
    // the cell too early would take the piece out of its fall.
    ASSERT_TRUE(StepUntil([&] { return falling->Coord() == place && !falling->IsMovingByFill; }, 3));
    // The first Clear let the falling piece in; this second one makes room for the gem.
    Clear(place);
    EXPECT_TRUE(End(filling));
    EXPECT_EQ(At(place).InstanceId, left.InstanceId);
}

// The next move may take back what was to open the cell. Then it must take back this match, too.
TEST_F(HastyMoveTests, AMatchBeginsOnceOthersHaveOpenedItsCells)
{
    constexpr Vector2Int cells[]{{2, 3}, {3, 3}, {4, 3}};
    for (bool isOwn : {false, true})
    {
        Start("1");
        PieceViewHandle lid = Grid->CreatePiece(PieceId::Chain1, cells[1]);
        auto* match = Model().New<MatchChange>();
        for (Vector2Int cell : cells) match->AddCell(PointerAt(cell));
        // A match that destroys the chain itself must not wait for the chain to go, or it would
        // wait for its own child.
        if (isOwn) match->Add(Model().New<DestroyChange>(PiecePointer{lid.InstanceId, cells[1]}));
        Task<> playing = Play(match);
        // No step has run yet: Play decides on the spot whether the match starts or stays Pending.
        EXPECT_EQ(match->Status, isOwn ? PlayStatus::Playing : PlayStatus::Pending);
        if (!isOwn)
        {
            Step(30);
            EXPECT_EQ(match->Status, PlayStatus::Pending);
            Grid->DestroyPiece(lid);
        }
        EXPECT_TRUE(End(playing));
        for (Vector2Int cell : cells) EXPECT_FALSE(At(cell));
    }
}

// The next move takes back nothing of a fill that is over.
TEST_F(HastyMoveTests, AFillIsOverWhenWhatFollowsFromItHasBegun)
{
    constexpr Vector2Int cells[]{{2, 3}, {3, 3}, {4, 3}};
    Start("1");
    PieceViewHandle lid = Grid->CreatePiece(PieceId::Chain1, cells[1]);
    auto* fill = Model().New<FillChange>(Model().Clone());
    auto* match = Model().New<MatchChange>();
    for (Vector2Int cell : cells) match->AddCell(PointerAt(cell));
    fill->Add(match);
    Task<> playing = Play(fill);
    Step(30);
    // The fill has no moves of its own, so it is the match held up under the chain that keeps it
    // Playing.
    EXPECT_EQ(fill->Status, PlayStatus::Playing);
    Grid->DestroyPiece(lid);
    // The fill has to be completed when the match starts, not when it ends, so the two statuses
    // are checked at the same moment.
    EXPECT_TRUE(StepUntil([&] { return fill->Status == PlayStatus::Completed; }, 1));
    EXPECT_EQ(match->Status, PlayStatus::Playing);
    EXPECT_TRUE(End(playing));
}

// The player may have swapped it away since, and nobody brings it back.
TEST_F(HastyMoveTests, AHitFindsItsPieceWhereverItLiesNow)
{
    constexpr Vector2Int cell{2, 3}, below{2, 4};
    Start("1");
    // The id belongs to the piece in {2, 3}, but the index says {2, 4}, and nothing is under way
    // to take it there. A hit that waited for the index to come true would run into the limit in
    // End.
    auto* damage = Model().New<DamageChange>(PointerAt(cell, below));
    EXPECT_TRUE(End(Play(damage)));
    EXPECT_EQ(damage->Status, PlayStatus::Completed);
}

// A later fall may bring the piece there all the same. The board model has spared it by then.
TEST_F(HastyMoveTests, AHitSparesAPieceWhoseWayThereWasTakenBack)
{
    constexpr Vector2Int above{2, 2}, cell{2, 3};
    for (bool isTakenBack : {false, true})
    {
        Start("1");
        PieceViewHandle piece = At(cell);
        auto* root = Model().New<NothingChange>();
        auto* fill = Model().New<FillChange>(Model().Clone());
        auto* destroy = Model().New<DestroyChange>(PointerAt(cell));
        fill->AddMove(PointerAt(cell, above), cell);
        // The piece lies in {2, 3} from the start in both runs, so the status of this move alone
        // tells them apart. Completed means that the piece came as planned and the destruction is
        // due; NotPlayed means that its way there was taken back, and it is spared.
        fill->Moves.front().Status = isTakenBack ? PlayStatus::NotPlayed : PlayStatus::Completed;
        root->Add(fill);
        root->Add(destroy);
        (void)root->CancellationToken();
        root->CancelTree();
        // Just the destruction is played. The cancelled fill beside it serves as the record of
        // what did and did not happen.
        EXPECT_TRUE(End(Play(destroy)));
        EXPECT_EQ(piece.IsValid(), isTakenBack);
    }
}

TEST_F(HastyMoveTests, APieceChangesPlacesBeforeItFallsOn)
{
    constexpr Vector2Int left{2, 3}, right{3, 3}, below{2, 4};
    Start("1");
    Clear(below);
    PieceViewHandle moved = At(left);
    auto* swap = Model().New<ValidMoveChange>(PointerAt(left), PointerAt(right));
    auto* fill = Model().New<FillChange>(Model().Clone());
    // The fill wants the same piece to go from {2, 3} to the empty {2, 4}, while the swap is
    // taking it to {3, 3}. If the fill pulled at it too early, the piece would not lie in {3, 3}
    // when the swap completes.
    fill->AddMove(PointerAt(left), below);
    swap->Add(fill);
    Grid->Show({.Root = Share(swap), .FinalGrid = Model().Clone(), .UpdateLastTree = true}, false).Forget();
    EXPECT_TRUE(StepUntil([&] { return swap->Status == PlayStatus::Completed; }, 3));
    ExpectInItsPlace(moved, right);
}

// Usually each part has a destruction of its own; the player's next move may have taken that back.
TEST_F(HastyMoveTests, APieceTakesItsPartsAlong)
{
    constexpr Vector2Int cell{2, 3}, part{3, 3};
    Start("1");
    // The piece in {3, 3} becomes a part of the one in {2, 3} but keeps its own cell. The
    // destruction below names the owner alone, and yet both must go.
    At(cell)->VisualChildrens.push_back(*At(part));
    EXPECT_TRUE(End(Play(Model().New<DestroyChange>(PointerAt(cell)))));
    EXPECT_FALSE(At(part));
}

TEST_F(HastyMoveTests, WhatIsLeftInACellComesAfterWhatFellThereBefore)
{
    constexpr Vector2Int above{2, 2}, cell{2, 3}, elsewhere{5, 5};
    Start("1");
    PieceViewHandle falling = At(above), struck = At(elsewhere);
    auto* fill = Model().New<FillChange>(Model().Clone());
    fill->AddMove(PointerAt(above), cell);
    auto* destroy = Model().New<DestroyChange>(PointerAt(elsewhere));
    // The red piece is meant for {2, 3}, which still holds its first piece and is then due to
    // receive the falling one. The new piece is therefore third in line for the cell.
    NewPieceData left{.Id = PieceId::Red, .InstanceId = Model().NewInstanceId(), .Index = cell};
    left.Layer = PieceLayer::Middleground;
    destroy->AddPieceToCreate(left);
    fill->Add(destroy);
    Play(fill).Forget();
    Step(30);
    EXPECT_TRUE(struck) << "the cell is still taken";
    Clear(cell);
    // The destruction goes ahead once the fall is through, even though the fallen piece now fills
    // the cell. The red one appears after that piece has been cleared away as well.
    EXPECT_TRUE(StepUntil([&] { return !struck; }, 2));
    ExpectInItsPlace(falling, cell);
    Clear(cell);
    EXPECT_TRUE(StepUntil([&] { return At(cell).InstanceId == left.InstanceId; }, 1));
}

// The celebration of a win has several fills, and one of them may have to shuffle.
TEST_F(HastyMoveTests, WhatFallsAfterAShuffleComesBeforeLaterFills)
{
    constexpr Vector2Int above{2, 3}, middle{2, 4}, below{2, 5}, left{4, 3}, right{5, 3};
    Start("1");
    for (Vector2Int cell : {middle, below})
    {
        // Show gets a clone of the model as the final grid, so the model has to go through all
        // that the tree does: the two cells are emptied here, and the swaps further down stand for
        // the shuffle and for the fall from {2, 3} to {2, 5}.
        Model().DeletePiece(PointerAt(cell));
        Clear(cell);
    }
    auto* shuffle = Model().New<ShuffleChange>();
    shuffle->Add(PointerAt(left), PointerAt(right));
    // Both fills move the same piece, and `from` says where it is by then: the first takes it from
    // {2, 3} to {2, 4}, the second on to {2, 5}.
    auto newFill = [&](Vector2Int from, Vector2Int to) {
        auto* fill = Model().New<FillChange>(Model().Clone());
        fill->AddMove(PointerAt(above, from), to);
        return fill;
    };
    // The first half of the fall hangs below the shuffle, deep inside the first fill, while the
    // second half is in a later sibling. The later one must still come second.
    shuffle->Add(newFill(above, middle));
    auto *first = Model().New<FillChange>(Model().Clone()), *second = newFill(middle, below);
    first->Add(shuffle);
    auto* root = Model().New<NothingChange>();
    root->Add(first);
    root->Add(second);
    Model().Swap(left, right);
    Model().Swap(above, below);
    auto goals = std::make_shared<std::vector<LevelGoalData>>();
    Grid->Show({Share(root), Model().Clone(), 0, goals, false, false, true}, false).Forget();
    EXPECT_TRUE(Rest());
    // Coming to rest is not proof enough, since a board that was made anew would match the model
    // too.
    EXPECT_EQ(Grid->Rebuilds(), 0) << Log.Faults();
}

// The last boosters of a won level go off together, and strike pieces that were still to fall.
TEST_F(HastyMoveTests, NobodyWaitsForAPieceThatWasDestroyedOnItsWay)
{
    constexpr Vector2Int entry{2, 0}, taken{2, 1};
    Start("1");
    Clear(entry);
    auto* fill = Model().New<FillChange>(Model().Clone());
    // Adds a new piece to the fill and a move that brings it into {2, 0}. The move has no start
    // index, as the piece has not been in a cell before.
    auto create = [&] {
        const PieceInstanceId id = Model().NewInstanceId();
        fill->PiecesToCreate.push_back(
            {.Id = PieceId::Red, .InstanceId = id, .Index = entry, .Layer = PieceLayer::Middleground});
        fill->AddMove({id, {}}, entry);
        return id;
    };
    const PieceInstanceId first = create();
    // The cell below still holds its piece, so the first one gets stuck in {2, 0} and keeps the
    // second out.
    fill->AddMove({first, entry}, taken);
    const PieceInstanceId second = create();
    auto goals = std::make_shared<std::vector<LevelGoalData>>();
    Grid->Show({Share(fill), Model().Clone(), 9, goals, false, false, true}, false).Forget();
    ASSERT_TRUE(StepUntil([&] { return At(entry).InstanceId == first; }, 1));
    // Takes away the piece whose move to {2, 1} the second was waiting for. That move can no
    // longer happen, and the second must come in all the same.
    Play(Model().New<DestroyChange>(PointerAt(entry))).Forget();
    EXPECT_TRUE(StepUntil([&] { return At(entry).InstanceId == second; }, 1));
}

TEST_F(HastyMoveTests, WhatTwoMovesLeaveInACellComesInTheirOrder)
{
    constexpr Vector2Int cell{2, 3}, above{4, 4}, below{4, 5}, other{6, 5};
    Start("1");
    Clear(cell);
    Clear(below);
    // Shows one move of the player as a request of its own: a destruction that leaves a red piece
    // in {2, 3}, after a fall if one is asked for.
    auto play = [&](PiecePointer broken, bool hasToFall) {
        Model().BeginRequest();
        auto* root = Model().New<NothingChange>();
        auto* fill = Model().New<FillChange>(Model().Clone());
        // The first move's piece has to reach {4, 5} before it is destroyed there, while the
        // second move could strike at once. If the quickest got the cell, the later move would win
        // it.
        if (hasToFall) fill->AddMove(PointerAt(above), below);
        auto* destroy = Model().New<DestroyChange>(broken);
        NewPieceData left{.Id = PieceId::Red, .InstanceId = Model().NewInstanceId(), .Index = cell};
        left.Layer = PieceLayer::Middleground;
        destroy->AddPieceToCreate(left);
        root->Add(fill);
        root->Add(destroy);
        auto goals = std::make_shared<std::vector<LevelGoalData>>();
        Grid->Show({Share(root), Model().Clone(), 9, goals, false, false, true}, false).Forget();
        Step(2);
        return left.InstanceId;
    };
    // A braced list is evaluated from left to right, so both moves are shown, in this order,
    // before the loop looks at the cell.
    for (PieceInstanceId left : {play(PointerAt(above, below), true), play(PointerAt(other), false)})
    {
        ASSERT_TRUE(StepUntil([&] { return bool(At(cell)); }, 3));
        EXPECT_EQ(At(cell).InstanceId, left);
        Clear(cell);
    }
}

// The rocket flew when the player's next move took back all that had not begun.
TEST_F(HastyMoveTests, NothingFallsWhereARocketOfTheLastMoveIsToLeaveSomething)
{
    constexpr Vector2Int place{2, 4}, above{2, 3}, start{4, 0}, broken{4, 6};
    Start("1");
    Clear(start);
    PieceViewHandle rocket = Grid->CreatePiece(PieceId::RocketVertical, start);
    Clear(place);
    auto show = [&](FillChange* fill) {
        auto* root = Model().New<NothingChange>();
        root->Add(fill);
        auto goals = std::make_shared<std::vector<LevelGoalData>>();
        Grid->Show({Share(root), Model().Clone(), 9, goals, false, false, true}, false).Forget();
        Step(2);
    };
    Model().BeginRequest();
    auto* first = Model().New<FillChange>(Model().Clone());
    auto* launch = Model().New<LaunchChange>(rocket->Pointer());
    // The gem for {2, 4} sits three levels deep: in the fill, below the launch, in the destruction
    // of {4, 6}, six cells down the rocket's column. It is still to come when the next move
    // begins.
    auto* destroy = Model().New<DestroyChange>(PointerAt(broken));
    NewPieceData left{
        .Id = PieceId::Gem, .InstanceId = Model().NewInstanceId(), .Index = place, .Layer = PieceLayer::Middleground};
    destroy->AddPieceToCreate(left);
    launch->Add(destroy);
    first->Add(launch);
    show(first);

    Model().BeginRequest();
    auto* second = Model().New<FillChange>(Model().Clone());
    // {2, 4} is empty and the piece above could fall at once. It has to hold back for what the
    // earlier request will leave there.
    second->AddMove(PointerAt(above), place);
    show(second);
    ASSERT_TRUE(StepUntil([&] { return bool(At(place)); }, 3));
    EXPECT_EQ(At(place).InstanceId, left.InstanceId);
}

// A piece that lands in a cell takes the ground's place there, and another has come to the bottom: nobody struck them.
TEST_F(HastyMoveTests, WhatIsNotStruckGoesUnderACoverThatStays)
{
    constexpr Vector2Int cell{2, 3}, broken{4, 4};
    for (PieceId kind : {PieceId::Grass01, PieceId::Bird})
    {
        Start("1");
        bool isGround = kind == PieceId::Grass01;
        // Grass lies beneath the piece in the cell, but the bird takes that piece's place, so the
        // cell is emptied for it first.
        if (!isGround) Clear(cell);
        PieceViewHandle piece = Grid->CreatePiece(kind, cell);
        Grid->CreatePiece(PieceId::Chain1, cell);
        // The grass goes because of a destruction elsewhere, the bird because of a fill. In
        // neither case does anything remove the chain on top, so a destruction that waited for it,
        // as a match does, would not end.
        Change* cause = isGround ? static_cast<Change*>(Model().New<DestroyChange>(PointerAt(broken)))
                                 : Model().New<FillChange>(Model().Clone());
        cause->Add(Model().New<DestroyChange>(PiecePointer{piece.InstanceId, cell}));
        EXPECT_TRUE(End(Play(cause)));
        EXPECT_FALSE(piece);
    }
}
