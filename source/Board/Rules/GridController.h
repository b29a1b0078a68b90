#pragma once
#include "Board/Changes/GridRevert.h"
#include "Board/Level/GoalTracker.h"
#include "Board/Level/IProgressionData.h"
#include "Board/Matching/HintCoordinate.h"

namespace Core
{
class BoosterLauncher;
class GameWinChange;
class GridAnalyzer;
class GridMovement;
class IGridLogic;
class PieceDestroyer;

// The answer to a request.
struct GridResult
{
    std::shared_ptr<Change> Root;  // null when a move was refused or failed
    GridCopy FinalGrid;
    int RemainingMoves = 0;
    std::shared_ptr<const std::vector<LevelGoalData>> RemainingGoals;
    bool IsGameEnded = false;
    bool IsWin = false;
    bool UpdateLastTree = false;  // the root joins the trees that are still playing

    void Fields(FieldList& f) const;  // for reports: the final grid alone
};

// A move as fault reports record it.
struct HistoryStep
{
    Vector2Int From, To;
    std::optional<PowerUpType> PowerUp;
    std::shared_ptr<Change> LastChangeTree;  // the one that was still playing
};

// The entry to the engine of one level: every request of the player is answered at once, with all that follows from it.
// A request that fails leaves board, goals and moves as they were.
class GridController
{
public:
    using PlayingTrees = std::span<const std::shared_ptr<Change>>;  // oldest first

    GridController(const LevelData& levelData, LogicRandom& random, GoalTracker& goalTracker,
        BoosterLauncher& boosterLauncher, PieceDestroyer& pieceDestroyer, GridAnalyzer& gridAnalyzer,
        GridMovement& gridMovement, IGridLogic& gridLogic, GridData& grid, IProgressionData& progression,
        LockedPiecesInput& lockedPiecesInput, LockedPiecesLogic& lockedPiecesLogic);
    ~GridController();

    Topic<HistoryStep> LogicFault;  // a move failed and the board was restored
    Topic<HistoryStep> LogicCalculated;
    int ExtraMoveStep = 0;  // how many times extra moves have been offered

    GridData& GetGrid() { return _grid; }
    GridCopy GenerateGrid();
    GridCopy GenerateGrid(std::span<const std::string> overrideData, int moveCount);  // a saved merge board
    GridCopy GenerateGridReplay();

    GridResult Swap(Vector2Int from, Vector2Int to, PlayingTrees lastTrees = {});
    GridResult Click(Vector2Int coord, std::optional<PowerUpType> powerup = {}, PlayingTrees lastTrees = {});
    GridResult AddBooster(std::span<const PieceId> data, bool isSeabird);
    GridResult AddExtraMove(const ExtraMovesData& data, int level, int lastLevelLostCount);
    GridResult ConsumeOneRemainingMove();  // after a win
    GridResult LaunchRemainingBoosters();  // after a win
    std::optional<GridResult> AddMergePiece(PieceId id);

    void GetHint(std::vector<HintCoordinate>& hints);
    bool IsGameEnded() const;
    bool IsWin() const { return _goalTracker.AreAllGoalsCollected(); }
    int GetRemainingMoves() const { return _movesCount; }
    std::vector<PieceMadeCount> GetRemainingGoals() const { return _goalTracker.GetRemainingGoals(); }
    void AddAdditionalMove(int count) { _movesCount += count; }

private:
    struct Before  // a state to go back to
    {
        GridCopy Grid;
        std::shared_ptr<const std::vector<LevelGoalData>> Goals;
        int Moves;
    };
    class Request;
    template <class Move> GridResult Play(HistoryStep step, PlayingTrees lastTrees, Move&& move);
    template <class Work> GridResult RunOrRollBack(Work&& work);
    Before Backup();
    void Restore(const Before& before);
    GridResult TakeBack(const Before& before, const HistoryStep& step, PlayingTrees lastTrees, Change* unfinished);
    std::shared_ptr<const std::vector<LevelGoalData>> CopyGoals();
    GridResult CreateGridResult(Change* root, GridCopy finalGrid, bool updateLastTree);
    static void Tell(Topic<HistoryStep>& topic, const HistoryStep& step);

    bool HasMove();
    void Build(int seed);
    GridCopy StartLevel();
    void Fill(Change* root);

    void UsePowerUp(PowerUpType powerup, Vector2Int coord, Change*& root);
    void Tap(Vector2Int coord, Change*& root);
    bool PowerUpHorizontal(Change& root, Vector2Int coord);
    bool PowerUpVertical(Change& root, Vector2Int coord);
    bool DamageByPowerUp(Cell* cell, PieceInstanceId damager, Change& root);
    Cell* DrawCellForBooster();
    MergeChange* PlaceBooster(PieceId id, Cell& cell);
    void PassOnDamage(const PieceData& removed, Change& change);
    bool LaunchAllBoosters(GameWinChange& root, bool isFirstPass);
    GridData::CellList GetNormalCells();

    int _movesCount;
    const LevelData* _levelData;
    std::unique_ptr<LevelData> _overrideLevel;
    std::vector<int> _trustedSeeds;  // in the order in which they were last tried
    LogicRandom& _random;
    GoalTracker& _goalTracker;
    BoosterLauncher& _boosterLauncher;
    PieceDestroyer& _pieceDestroyer;
    GridAnalyzer& _gridAnalyzer;
    GridMovement& _gridMovement;
    IGridLogic& _gridLogic;
    GridData& _grid;
    IProgressionData& _progression;
    LockedPiecesInput& _lockedPiecesInput;
    LockedPiecesLogic& _lockedPiecesLogic;
    GridRevert _revert;
    Reused<std::vector<LevelGoalData>> _goalCopies;
};
}  // namespace Core
