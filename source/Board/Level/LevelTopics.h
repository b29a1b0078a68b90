#pragma once
#include "Board/Changes/Change.h"
#include "Board/Level/LevelData.h"
#include "Engine/Base/Vector.h"
#include <memory>

class GridView;
class TutorialManager;

namespace Core
{
struct GridResult;

// The messages of a level. A request without content is answered before its publishing returns.

struct BeforeMovePlay  // a result is about to be played on the board
{
    std::shared_ptr<const Core::GridResult> GridResult;
    int MoveCount() const;
};
struct AfterMovePlay  // it has been played
{
    std::shared_ptr<const Core::GridResult> GridResult;
    int RemainingMove() const;
};

// Goal counters
struct NeedTargetSet
{
    PieceId TargetId{};
    int Count = 0;
};
struct NeedTargetUpdate
{
    PieceId TargetId{};
    Core::PieceLayer PieceLayer{};
    ViewGoalData GoalData;
    std::vector<Vector3> ParticlesStartPos;  // from where its pieces fly to the counter
    int Count() const { return GoalData.Count; }
};
struct DoneTargetUpdate
{
    PieceId Id{};
    int Count = 0;
};

struct NeedGridView
{};
struct GridViewLoaded
{
    ::GridView& GridView;
};
struct NeedLevelData
{};
struct LevelDataLoaded
{
    const Core::LevelData& LevelData;
};
struct TutorialManagerLoaded
{
    ::TutorialManager& TutorialManager;
};

struct NeedQuitPanel
{};
struct UserQuit
{};
struct OnReplayClicked
{};
struct NeedSwapModeChange
{
    bool SwapMode = false;  // true: a power-up panel is open, no swaps
};
struct PlaySeabirdAnim
{
    int Index = 0;
};
struct PieceStateChange
{
    Core::PieceId PieceId{};
    bool Spawned = false;  // pieces of this kind appeared; else they are gone
};
struct OnRandomSeedUpdated
{};  // the logic generator was seeded again
}  // namespace Core
