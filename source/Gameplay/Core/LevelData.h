#pragma once
#include "Gameplay/Core/PieceId.h"
#include "Gameplay/Core/PiecePointer.h"
#include <string>
#include <vector>

namespace Core
{
// What the level puts into one cell.
struct GridInitData
{
    GridCellType Bottom{}, Middle{}, Top{}, ParentBottom{}, ParentMiddle{}, ParentTop{};

    // Holds no cell of the board; a pure dropper is one of these.
    bool IsNull() const
    {
        using enum GridCellType;
        return Bottom == None && Top == None && ParentBottom == None && ParentMiddle == None && ParentTop == None &&
               (Middle == None || Middle == DroppingCell);
    }
};

struct LevelGoalData
{
    PieceId Id{};
    int Count = 0;                                  // still to collect; of an incremental goal, collected so far
    bool Incremental = false;
    bool LimitedBuild = false;                      // no more of it are spawned than are needed
};

struct Rectangle
{
    Vector2Int Start{-1, -1}, End{-1, -1};          // these mean none
    bool operator==(const Rectangle&) const = default;
    static Rectangle NewSquare(Vector2Int parent) { return {parent, parent + Vector2Int{1, 1}}; }
};

enum class ChildType : uint8_t { Normal, Curtain, Irregular };
enum class LevelDifficulty : uint8_t { Easy };

struct RowBase
{
    int Row = -1, StartColumn = -1, EndColumn = -1;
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
    int Order = 0;
    int Health = 1;
    std::vector<RowBase> RowBaseChild;
};

struct LevelPieceStateData
{
    Vector2Int Coordination;
    int StartingState = 0;
    PieceLayer Layer = PieceLayer::Middleground;
};

class LevelData
{
public:
    std::vector<int> TrustedSeeds;                  // known to give a board with a move
    bool HighRisk = false;
    bool BonusLevel = false;
    LevelDifficulty Difficulty{};
    bool BoosterOnSecondMove = false;
    std::vector<PieceId> SpawnablePieces{PieceId::Blue, PieceId::Red, PieceId::Green, PieceId::Yellow, PieceId::Purple};
    std::vector<PieceId> EndGamePieces{PieceId::Blue, PieceId::Red, PieceId::Green, PieceId::Purple, PieceId::Yellow};
    std::vector<std::vector<PieceId>> ColumnSpawnablePieces;
    std::vector<std::vector<PieceId>> PredefinedPieceSpawn;
    bool RandomGoalAcquisition = true;
    int Width = 9, Height = 9;
    std::vector<std::vector<GridInitData>> GridInit;            // [column][row]
    std::vector<LevelGoalData> Goals;
    bool OnlyHintForGoals = false;
    std::vector<NewPieceChildData> NewChildData;
    std::vector<LevelPieceStateData> StateDatas;
    std::string Name;

    const GridInitData* GetCell(Vector2Int coord) const { return IsCoordValid(coord) ? &GridInit[size_t(coord.X)][size_t(coord.Y)] : nullptr; }
    bool IsCoordValid(Vector2Int coord) const { return unsigned(coord.X) < unsigned(Width) && unsigned(coord.Y) < unsigned(Height); }
    int MoveCount() const;
    int Revision() const { return _revision; }

private:
    int _revision = 0;
    int _moveCount = 0;
    int _reduceMoveCount = 0;
};

struct SpacePriorityWeight
{
    int AvailableCell = 0;
    std::vector<float> Weight;                      // in the order of the level's spawnable pieces
};

// Weights for new pieces, chosen by how many cells are free.
class IdPrioritizingData
{
public:
    std::vector<SpacePriorityWeight> SpacePriorities;           // by AvailableCell, ascending
    std::optional<int> GetIndex(int available) const;           // of the priority for so many cells
};

// An offer when the player has run out of moves.
struct ExtraMovesData
{
    int Cost = 0, MovesCount = 0;
    std::vector<std::pair<PieceId, int>> Rewards;
    int GetMoveCount(int level) const;
};
}  // namespace Core
