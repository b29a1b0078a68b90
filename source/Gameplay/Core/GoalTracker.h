#pragma once
#include "Gameplay/Core/Change.h"
#include "Gameplay/Core/LevelData.h"

namespace Core
{
class GridCells;
struct PieceData;

struct PieceMadeCount
{
    std::string Id;
    int Count = 0;
};

// The goals of the level and how far each has come.
class GoalTracker
{
public:
    explicit GoalTracker(const LevelData& levelData);
    void Restart();
    void OnClearGrid();                             // drops the ordered damage lists

    void AddDamagePerGoal(const PieceData& piece);
    PieceData* GetDamagePerGoal(const GridCells& grid, PieceId id) const;

    bool AreAllGoalsCollected() const;
    bool HasIncrementalGoal() const;
    bool IsGoal(PieceId id) const;
    bool CollectGoal(PieceId id);
    int GetRemainingGoal(PieceId id) const;         // -1 when it is no goal
    const std::vector<LevelGoalData>& GetGoals() const { return _levelGoals; }
    void GetActiveGoals(std::vector<PieceId>& pieces, const GridCells& grid) const;
    void UndoGoal(const GoalMap& changes);
    void ExpandGoal(PieceId id, int count);
    std::vector<PieceMadeCount> GetRemainingGoals() const;
    void Revert(const std::vector<LevelGoalData>& goals);       // to what GetGoals answered before

private:
    const LevelData& _levelData;
    std::vector<LevelGoalData> _levelGoals;
};
}  // namespace Core
