/*
 * Keeps the counts of the level's goals, and for each damager the order in which its pieces are to
 * be hit. Normal goals count down to zero and incremental ones count up; ExpandGoal holds that
 * difference, and both CollectGoal and UndoGoal go through it. The damage lists hold only piece
 * numbers, which are looked up in the grid at each question, so pieces that have gone need not be
 * taken out.
 */
#include "Board/Level/GoalTracker.h"
#include "Board/Grid/GridCells.h"
#include "Engine/Base/Log.h"

namespace Core
{
void GoalTracker::AddDamagePerGoal(const PieceData& piece)
{
    auto order = std::ranges::find(_damagePerGoal, piece.Damager, &DamageOrder::Damager);
    // The damager gets its entry before the link is looked up, so the entry stays, perhaps empty,
    // when the data is missing.
    if (order == _damagePerGoal.end()) order = _damagePerGoal.insert(order, {piece.Damager, {}});

    const auto& links = _levelData.NewChildData;
    if (links.empty()) return Log::Error("this level has a curtain but curtain data is missing");
    auto link = std::ranges::find_if(
        links, [&](const NewPieceChildData& l) { return l.ParentIndex == piece.Coord && l.ParentId == piece.Id; });

    auto& pieces = order->Pieces;
    if (link == links.end())
    {
        pieces.push_back(piece.UniqueId);
        return Log::Error("there is damegable with no order in ordered damage list");
    }
    auto at = size_t(std::max(link->Order, 0));
    // Pieces may come in any order. With an empty list, Order 2 first makes two None places and
    // then appends the piece as the third; a later Order 0 fills the first None. If the place is
    // taken, the piece is put in front and the others move back by one.
    if (at >= pieces.size()) pieces.resize(at, PieceInstanceId::None);
    if (at < pieces.size() && pieces[at].IsNone()) pieces[at] = piece.UniqueId;
    else pieces.insert(pieces.begin() + ptrdiff_t(at), piece.UniqueId);
}

PieceData* GoalTracker::GetDamagePerGoal(const GridCells& grid, PieceId id) const
{
    for (const DamageOrder& order : _damagePerGoal)
    {
        if (order.Damager != id) continue;
        // Passes over numbers the grid does not find and pieces with no health left, so the next
        // in line moves up by itself.
        for (PieceInstanceId number : order.Pieces)
            if (PieceData* piece = grid.Find(number); piece && piece->Health > 0) return piece;
    }
    return nullptr;
}

bool GoalTracker::AreAllGoalsCollected() const
{
    // Incremental goals have no end and never hold up the level; without any normal goal the
    // answer is true.
    return std::ranges::none_of(
        _levelGoals, [](const LevelGoalData& goal) { return !goal.Incremental && goal.Count > 0; });
}

bool GoalTracker::HasIncrementalGoal() const { return std::ranges::any_of(_levelGoals, &LevelGoalData::Incremental); }

const LevelGoalData* GoalTracker::Find(PieceId id) const
{
    auto goal = std::ranges::find(_levelGoals, id, &LevelGoalData::Id);
    return goal == _levelGoals.end() ? nullptr : &*goal;
}

bool GoalTracker::IsGoal(PieceId id) const
{
    const LevelGoalData* goal = Find(id);
    return goal && (goal->Incremental || goal->Count >= 1);
}

bool GoalTracker::CollectGoal(PieceId id)
{
    if (!IsGoal(id)) return false;
    // Turns a normal goal of 5 into 4 and an incremental one of 5 into 6. IsGoal has turned away a
    // normal goal at 0, so collecting cannot take it below that.
    ExpandGoal(id, -1);
    return true;
}

void GoalTracker::ExpandGoal(PieceId id, int count)
{
    if (LevelGoalData* goal = Find(id)) goal->Count += goal->Incremental ? -count : count;
}

int GoalTracker::GetRemainingGoal(PieceId id) const
{
    // 0 means a normal goal that is done, unlike the -1. For an incremental goal this is the
    // running count.
    const LevelGoalData* goal = Find(id);
    return goal ? goal->Count : -1;
}

void GoalTracker::GetActiveGoals(std::vector<PieceId>& pieces, const GridCells& grid) const
{
    for (const LevelGoalData& goal : _levelGoals)
        if (goal.Incremental || goal.Count > 0) pieces.push_back(goal.Id);
    // A damager is added only while the grid still knows one of its pieces, and not if the
    // caller's list already has it.
    for (const DamageOrder& order : _damagePerGoal)
        if (std::ranges::find(pieces, order.Damager) == pieces.end() &&
            std::ranges::any_of(order.Pieces, [&](PieceInstanceId number) { return grid.IsValid(number); }))
            pieces.push_back(order.Damager);
}

void GoalTracker::UndoGoal(const GoalMap& changes)
{
    for (const auto& [id, change] : changes)
        if (change.GoalType == ViewGoalType::Normal) ExpandGoal(id, change.Count);
}

std::vector<PieceMadeCount> GoalTracker::GetRemainingGoals() const
{
    std::vector<PieceMadeCount> remaining;
    // Finished goals are listed too, with the count 0.
    for (const LevelGoalData& goal : _levelGoals) remaining.push_back({NameOf(goal.Id), goal.Count});
    return remaining;
}
}  // namespace Core
