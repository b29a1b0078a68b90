#pragma once
#include "Board/Level/LevelDifficulty.h"
#include "Board/Level/LevelTutorial.h"
#include "Board/Pieces/PieceId.h"
#include "Engine/Base/Cancel.h"
#include "Engine/Data/OrderedMap.h"
#include <optional>

class FieldList;
template <class T> class Topic;

namespace Core
{
struct NeedLevelData;
struct LevelDataLoaded;

// What the level puts into one cell.
struct GridInitData
{
    GridCellType Bottom{}, Middle{}, Top{}, ParentBottom{}, ParentMiddle{}, ParentTop{};

    bool IsNull() const;                      // holds no cell of the board; a pure dropper is one of these
    std::vector<GridCellType> Types() const;  // top, middle, bottom, then the parents'
    std::string ToString() const;
};

struct LevelGoalData
{
    PieceId Id{};
    int Count = 0;  // still to collect; of an incremental goal, collected so far
    bool Incremental = false;
    bool LimitedBuild = false;  // no more of it are spawned than are needed

    void Fields(auto& f) { f("Id", Id)("Count", Count)("Incremental", Incremental)("LimitedBuild", LimitedBuild); }
};

struct Rectangle
{
    Vector2Int Start{-1, -1}, End{-1, -1};  // both included; these mean none
    bool operator==(const Rectangle&) const = default;
    static Rectangle NewSquare(Vector2Int parent) { return {parent, parent + Vector2Int{1, 1}}; }
    void Fields(auto& f) { f("Start", Start)("End", End); }
};

enum class ChildType : uint8_t {
    Normal,
    Curtain,    // also sets the parent's health
    Irregular,  // also takes the cells of RowBaseChild
};
struct RowBase
{
    int Row = -1, StartColumn = -1, EndColumn = -1;
    void Fields(auto& f) { f("Row", Row)("StartColumn", StartColumn)("EndColumn", EndColumn); }
};

// A link between the parts of a multi-cell piece, or of an ordered group.
struct NewPieceChildData
{
    ChildType Type{};
    PieceId ParentId{};
    PieceLayer ParentLayer = PieceLayer::Middleground;
    Vector2Int ParentIndex;
    PieceLayer ChildLayer = PieceLayer::Middleground;
    PieceId ChildId{};
    Rectangle ChildrenCoord;
    int Order = 0;  // among the pieces that one kind damages in turn
    int Health = 1;
    std::vector<RowBase> RowBaseChild;

    void Fields(auto& f)
    {
        f("Type", Type)("ParentId", ParentId)("ParentLayer", ParentLayer)("ParentIndex", ParentIndex);
        f("ChildLayer", ChildLayer)("ChildId", ChildId)("ChildrenCoord", ChildrenCoord);
        f("Order", Order)("Health", Health)("RowBaseChild", RowBaseChild);
    }
};

struct LevelPieceStateData
{
    Vector2Int Coordination;
    int StartingState = 0;
    PieceLayer Layer = PieceLayer::Middleground;

    void Fields(auto& f) { f("Coordination", Coordination)("StartingState", StartingState)("Layer", Layer); }
};

struct LevelGrid : std::vector<std::vector<GridInitData>>
{};  // [column][row]

// An authored level. In play only the order of the trusted seeds changes, and what a champion round takes off the
// moves; so every opened level works on a copy of the asset.
class LevelData
{
public:
    static constexpr int MinSize = 2, MaxWidth = 9, MaxHeight = 11, MinMoves = 7;

    explicit LevelData(int width = 9, int height = 9);

    std::string Name;                 // of the asset
    std::vector<int> TrustedSeeds;    // known to give a board with a move
    bool SkipSeedGeneration = false;  // ./tools/simulate --find-seeds leaves them as they are
    bool HighRisk = false;            // starts from a trusted seed
    bool BonusLevel = false;
    LevelDifficulty Difficulty{};
    bool BoosterOnSecondMove = false;  // start boosters come after the first move
    std::vector<PieceId> SpawnablePieces;
    std::vector<PieceId> EndGamePieces;                       // once the level is won
    std::vector<std::vector<PieceId>> ColumnSpawnablePieces;  // instead of SpawnablePieces, where not empty
    std::vector<std::vector<PieceId>> PredefinedPieceSpawn;   // what a column spawns first
    bool RandomGoalAcquisition = true;                        // a propeller may take any open goal, not the first
    int Width = 9, Height = 9;
    LevelGrid GridInit;
    std::vector<LevelGoalData> Goals;
    bool OnlyHintForGoals = false;
    std::vector<LevelTutorial> LevelTutorials;
    std::vector<NewPieceChildData> NewChildData;
    std::vector<LevelPieceStateData> StateDatas;

    const GridInitData* GetCell(Vector2Int coord) const
    {
        return IsCoordValid(coord) ? &GridInit[size_t(coord.X)][size_t(coord.Y)] : nullptr;
    }
    bool IsCoordValid(Vector2Int coord) const
    {
        return unsigned(coord.X) < unsigned(Width) && unsigned(coord.Y) < unsigned(Height);
    }
    Core::GamePlayType GameType() const { return _gameType; }
    const std::string& UniqueId() const { return _uniqueId; }
    int Revision() const { return _revision; }
    int MoveCount() const;  // never below MinMoves
    int AuthoredMoveCount() const { return _moveCount; }
    void SetMoveCount(int moves) { _moveCount = moves; }
    void SetChampLevel(bool state, int round) { _reduceMoveCount = state ? round + 3 : 0; }

    // Answers whoever needs the level, as long as it is open.
    void Init(Topic<NeedLevelData>& needed, Topic<LevelDataLoaded>& loaded, CancelToken closing);

    void InitGrid();  // after a change of size
    void InitTutorials();
    void AddNewTutorial();

    void Fields(FieldList& f);
    void Loaded();

private:
    std::string _uniqueId;
    int _revision = 0;
    Core::GamePlayType _gameType{};
    int _moveCount = 0;
    int _reduceMoveCount = 0;
};

struct SpacePriorityWeight
{
    int AvailableCell = 0;
    std::vector<float> Weight;  // in the order of the level's spawnable pieces
    void Fields(auto& f) { f("AvailableCell", AvailableCell)("Weight", Weight); }
};

// Weights for new pieces, chosen by how many cells are free.
class IdPrioritizingData
{
public:
    std::vector<SpacePriorityWeight> SpacePriorities;  // by AvailableCell, ascending
    std::optional<int> GetIndex(int available) const;  // of the priority for so many cells
    void Fields(auto& f) { f("SpacePriorities", SpacePriorities); }
};

// An offer when the player has run out of moves.
struct ExtraMovesData
{
    int Cost = 0, MovesCount = 0;
    OrderedMap<PieceId, int> Rewards;  // put on the board with the moves

    int GetMoveCount(int level, int lastLevelLostCount) const;  // late levels give more after many losses
    void Fields(auto& f) { f("Cost", Cost)("MovesCount", MovesCount)("Rewards", Rewards); }
};

// The offers of a level, one after the other.
struct ExtraMoveSteps
{
    std::vector<ExtraMovesData> Steps;
    void Fields(auto& f) { f("Steps", Steps); }
};
}  // namespace Core
