/*
 * Checks the tree of changes that carries the result of a move to the screen: who may be
 * cancelled, what counts as completed and how goals are paid out. The tests build small trees from
 * one shared memory, set statuses by hand or through MarkPlaying, and then cancel. Soft
 * cancellation spares a playing match but reaches a fill and what has not started below it; the
 * forced one reaches all of the tree.
 */
#include "Board/Changes/ChangeTreeUtils.h"
#include "Board/Changes/Changes.h"
#include "Board/Grid/GridSnapshot.h"
#include <gtest/gtest.h>

using namespace Core;

namespace
{
struct ChangeTest : testing::Test
{
    std::shared_ptr<ChangeMemory> Memory = std::make_shared<ChangeMemory>();
    PiecePointer Piece{{1}, Vector2Int{0, 0}};

    // A match stands for a change that soft cancellation leaves alone once it plays; a fill gives
    // way even then.
    Change* Uninterruptible() { return Memory->New<MatchChange>(); }
    FillChange* Fill() { return Memory->New<FillChange>(std::make_shared<GridSnapshot>()); }
};
}  // namespace

// The next request asks this of every change that is still on its way to the screen.
TEST_F(ChangeTest, KnowsWhetherItWillStillBeShown)
{
    enum Parent { Match, FillParent };
    struct Case
    {
        Parent Parent;
        PlayStatus ParentStatus, Status;
        bool Before, AfterCancel;
    };
    using enum PlayStatus;
    // Before a cancel, a child that has not started will be shown under a playing match but not
    // under a playing fill. After it, just a child that is playing or completed still counts: row
    // two turns from true to false, row four stays true.
    for (const Case& c : {
             Case{Match, NotPlayed, NotPlayed, false, false},
             Case{Match, Playing, NotPlayed, true, false},
             Case{Match, Completed, Pending, true, false},
             Case{Match, NotPlayed, Playing, true, true},
             Case{FillParent, Playing, NotPlayed, false, false},
             Case{FillParent, Playing, Completed, true, true},
         })
    {
        Change* root = c.Parent == Match ? Uninterruptible() : Fill();
        Change* child = Uninterruptible();
        root->Add(child);
        root->Status = c.ParentStatus;
        child->Status = c.Status;
        // Asking for the token comes first, because CancelTree does nothing to a change whose
        // token nobody has asked for.
        root->CancellationToken();
        EXPECT_EQ(child->WillChangeBePlayed(), c.Before);
        root->CancelTree();
        EXPECT_EQ(child->WillChangeBePlayed(), c.AfterCancel);
        // A change that will no longer be shown has to count as completed.
        EXPECT_TRUE(child->WillChangeBePlayed() || child->IsCompleted());
    }
}

TEST_F(ChangeTest, SoftCancellationSparesWhatCannotBeInterrupted)
{
    Change* root = Uninterruptible();
    Change* fill = Fill();
    Change* below = Uninterruptible();
    root->Add(fill);
    fill->Add(below);
    EXPECT_FALSE(root->IsTreeCancelled());
    root->CancelTree();  // nobody has asked for a token yet
    EXPECT_FALSE(root->IsTreeCancelled());

    // Held to the end of the test, so that the root stays in the playing state while it is
    // cancelled.
    auto playing = root->MarkPlaying();
    CancelToken rootToken = root->CancellationToken(), fillToken = fill->CancellationToken(),
                belowToken = below->CancellationToken();
    root->CancelTree();
    EXPECT_FALSE(rootToken.IsCancelled());
    EXPECT_TRUE(fillToken.IsCancelled());
    EXPECT_TRUE(belowToken.IsCancelled());  // it has not started, so it goes with the fill
    EXPECT_TRUE(below->IsTreeCancelled());

    root->ForceCancelTree();
    EXPECT_TRUE(root->CancellationToken().IsCancelled());
    root->Dispose();
    // Even after the tree is disposed, a token asked for now comes back cancelled.
    EXPECT_TRUE(below->CancellationToken().IsCancelled());
}

// The board model never takes it back: a booster that goes off with a tap on an obstacle may still have to appear.
TEST_F(ChangeTest, WhatAMoveItselfDoesIsAlwaysShown)
{
    Change* hit = Memory->New<HitChange>(Piece);
    Change* launch = Memory->New<LaunchChange>(Piece);
    hit->Add(launch);
    auto playing = hit->MarkPlaying();
    CancelToken hitToken = hit->CancellationToken(), launchToken = launch->CancellationToken();
    hit->CancelTree();
    EXPECT_TRUE(hitToken.IsCancelled());
    // The launch has not started either, yet unlike the match below a fill it is spared.
    EXPECT_FALSE(launchToken.IsCancelled());
}

TEST_F(ChangeTest, PlaysOnceAndHasOneParent)
{
    Change* root = Uninterruptible();
    Change* child = Uninterruptible();
    root->Add(child);
    // Null is ignored and leaves no line in the print at the end, whereas adding the same child
    // twice throws.
    root->Add(nullptr);
    EXPECT_THROW(root->Add(child), std::logic_error);
    child->SetPending();
    EXPECT_THROW(child->SetPending(), ChangeAlreadyPlayedException);
    {
        // The returned guard completes the change when the block ends.
        auto playing = child->MarkPlaying();
    }
    EXPECT_EQ(child->Status, PlayStatus::Completed);
    EXPECT_THROW(static_cast<void>(child->MarkPlaying()), ChangeAlreadyPlayedException);
    EXPECT_EQ(root->PrettyPrint(), "+- MatchChange (NotPlayed){}\n|  +- MatchChange (Completed){}\n");
}

TEST_F(ChangeTest, AFillIsThroughWhenEveryPieceIs)
{
    FillChange* fill = Fill();
    for (int i = 0; i < 37; ++i) fill->AddMove(Piece, {0, i});
    // 37 moves at 0.1 each.
    EXPECT_FLOAT_EQ(fill->CancelTime(), 3.7f);
    for (MoveData& move : fill->Moves) move.Status = PlayStatus::Completed;
    fill->Moves[3].Status = PlayStatus::Playing;
    // The status of the fill is not enough: move 3 still plays, so the fill is not through until
    // it is forced.
    fill->Status = PlayStatus::Completed;
    EXPECT_FALSE(fill->IsCompleted());
    fill->ForceCancelTree();
    EXPECT_TRUE(fill->IsCompleted());

    Change* root = Uninterruptible();
    root->Add(Uninterruptible());
    root->Add(fill);
    // The longest time in the tree, 0.5 more than the fill's own 3.7.
    EXPECT_FLOAT_EQ(ChangeTreeUtils::GetMaxCancelTime(*root), 4.2f);
    EXPECT_EQ(ChangeTreeUtils::GetTotalChanges(*root), 3);
    EXPECT_EQ(ChangeTreeUtils::GetChangeWithStatus<FillChange>(root, PlayStatus::Completed), fill);
    // Neither match has been completed, so the search by type and status finds none.
    EXPECT_EQ(ChangeTreeUtils::GetChangeWithStatus<MatchChange>(root, PlayStatus::Completed), nullptr);
}

TEST_F(ChangeTest, GoalsAreShownUnitByUnit)
{
    Change* change = Uninterruptible();
    change->AddGoal(PieceId::Blue, 1, {7});
    change->AddGoal(PieceId::Blue, 2, {8});
    EXPECT_EQ(change->ApplyGoalChange(PieceId::Red, 1), std::nullopt);
    // Three units are open, one for {7} and two for {8}. Taking two uses the one of {7} and one of
    // {8}, so the result names both.
    auto first = change->ApplyGoalChange(PieceId::Blue, 2);
    EXPECT_EQ(first->Count, 2);
    EXPECT_TRUE(first->IsContainGoalFor({7}) && first->IsContainGoalFor({8}));
    // Asking for more than is left gives the remaining 3 - 2 = 1, and after that there is nothing.
    EXPECT_EQ(change->ApplyGoalChange(PieceId::Blue, 5)->Count, 1);
    EXPECT_EQ(change->ApplyGoalChange(PieceId::Blue, 1), std::nullopt);
    EXPECT_EQ(change->GoalChanges().Find(PieceId::Blue)->Count, 3);  // what the rules made of it stays
    EXPECT_EQ(change->GoalChanges().Find(PieceId::Blue)->GoalType, ViewGoalType::PieceUnlock);
}
