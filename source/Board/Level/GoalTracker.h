#pragma once
#include "Board/Changes/Change.h"
#include "Board/Level/LevelData.h"

namespace Core
{
class GridCells;
struct PieceData;

struct PieceMadeCount
{
    std::string Id;
    int Count = 0;

    bool operator==(const PieceMadeCount&) const = default;
    void Fields(auto& f) { f("id", Id)("count", Count); }
};

// The goals of the level and how far each has come. Of several goals with one id, the first counts.
class GoalTracker
{
public:
    explicit GoalTracker(const LevelData& levelData) : _levelData(levelData) { Restart(); }
    void Restart() { _levelGoals = _levelData.Goals; }
    void OnClearGrid() { _damagePerGoal.clear(); }  // drops the ordered damage lists

    void AddDamagePerGoal(const PieceData& piece);
    // The piece that is next in line for hits of this kind, or null.
    PieceData* GetDamagePerGoal(const GridCells& grid, PieceId id) const;

    bool AreAllGoalsCollected() const;
    bool HasIncrementalGoal() const;
    bool IsGoal(PieceId id) const;
    bool CollectGoal(PieceId id);            // whether it counted
    int GetRemainingGoal(PieceId id) const;  // -1 when it is no goal
    const std::vector<LevelGoalData>& GetGoals() const { return _levelGoals; }
    void GetActiveGoals(std::vector<PieceId>& pieces, const GridCells& grid) const;  // appends what is worth aiming at
    void UndoGoal(const GoalMap& changes);
    void ExpandGoal(PieceId id, int count);  // asks for more of it
    std::vector<PieceMadeCount> GetRemainingGoals() const;
    void Revert(const std::vector<LevelGoalData>& goals) { _levelGoals = goals; }  // to what GetGoals answered before

private:
    const LevelGoalData* Find(PieceId id) const;
    LevelGoalData* Find(PieceId id) { return const_cast<LevelGoalData*>(std::as_const(*this).Find(id)); }

    // Pieces that one kind must damage in a fixed order; None stands where one is still to be created.
    struct DamageOrder
    {
        PieceId Damager{};
        std::vector<PieceInstanceId> Pieces;
    };
    const LevelData& _levelData;
    std::vector<LevelGoalData> _levelGoals;
    std::vector<DamageOrder> _damagePerGoal;  // by their first piece
};
}  // namespace Core
