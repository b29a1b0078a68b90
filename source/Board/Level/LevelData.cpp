/*
 * Keeps a level's tables in step with its size and answers small questions about cells, moves and
 * offers. The constructor goes from Width and Height to the tables through InitGrid, while Loaded
 * goes the other way and takes the size from the grid that was read. After a change of size
 * InitGrid must run before cells are looked up, since GetCell checks against Width and Height and
 * not against the vectors.
 */
#include "Board/Level/LevelData.h"
#include "Board/Level/LevelDrawing.h"
#include "Board/Level/LevelTopics.h"
#include "Engine/Data/Fields.h"
#include "Engine/Services/Topic.h"

namespace Core
{
bool GridInitData::IsNull() const
{
    using enum GridCellType;
    // A dropper counts as no cell only while it is alone; with anything in another slot the cell
    // is real.
    return Bottom == None && Top == None && ParentBottom == None && ParentMiddle == None && ParentTop == None &&
           (Middle == None || Middle == DroppingCell);
}

std::vector<GridCellType> GridInitData::Types() const
{
    std::vector types{Top, Middle, Bottom, ParentBottom, ParentMiddle, ParentTop};
    std::erase(types, GridCellType::None);
    return types;
}

std::string GridInitData::ToString() const
{
    std::string parents;
    for (GridCellType type : {ParentBottom, ParentMiddle, ParentTop})
        if (type != GridCellType::None) parents += (parents.empty() ? "" : ", ") + NameOf(type);
    return "Bottom :" + NameOf(Bottom) + " - Middle :" + NameOf(Middle) + " - Top :" + NameOf(Top) +
           " - Parent :" + parents;
}

LevelData::LevelData(int width, int height)
    : SpawnablePieces{PieceId::Blue, PieceId::Red, PieceId::Green, PieceId::Yellow, PieceId::Purple},
      EndGamePieces{PieceId::Blue, PieceId::Red, PieceId::Green, PieceId::Purple, PieceId::Yellow}, Width(width),
      Height(height)
{
    InitGrid();
}

// An authored 20 in champion round 2 gives 20 - 5 = 15, while 10 gives 7. The floor also lifts an
// authored count below 7.
int LevelData::MoveCount() const { return std::max(_moveCount - _reduceMoveCount, MinMoves); }

void LevelData::Init(Topic<NeedLevelData>& needed, Topic<LevelDataLoaded>& loaded, CancelToken closing)
{
    needed.Subscribe(std::move(closing), [this, &loaded](const NeedLevelData&) { loaded.Publish({*this}); });
}

void LevelData::InitGrid()
{
    // resize keeps the cells that still fit and adds normal ones, whereas the column lists below
    // and the tutorial cells start blank again.
    GridInit.resize(size_t(Width));
    for (auto& column : GridInit) column.resize(size_t(Height), {.Middle = GridCellType::Normal});
    ColumnSpawnablePieces.assign(size_t(Width), {});
    PredefinedPieceSpawn.assign(size_t(Width), {});
    InitTutorials();
}

void LevelData::InitTutorials()
{
    for (LevelTutorial& step : LevelTutorials)
        step.Cells = {{size_t(Width), std::vector<TutorialCell>(size_t(Height))}};
}

void LevelData::AddNewTutorial()
{
    LevelTutorials.emplace_back().Cells = {{size_t(Width), std::vector<TutorialCell>(size_t(Height))}};
}

void LevelData::Fields(FieldList& f)
{
    f("UniqueId", _uniqueId)("Revision", _revision)("GameType", _gameType);
    f("Difficulty", Difficulty)("MoveCount", _moveCount);
    f("Goals", Goals)("Board", GridInit)("NewChildData", NewChildData)("StateDatas", StateDatas);
    f("SpawnablePieces", SpawnablePieces, Replace)("EndGamePieces", EndGamePieces, Replace);
    f("ColumnSpawnablePieces", ColumnSpawnablePieces, Replace)("PredefinedPieceSpawn", PredefinedPieceSpawn, Replace);
    f("TrustedSeeds", TrustedSeeds)("SkipSeedGeneration", SkipSeedGeneration);
    f("HighRisk", HighRisk)("BonusLevel", BonusLevel);
    f("BoosterOnSecondMove", BoosterOnSecondMove)("RandomGoalAcquisition", RandomGoalAcquisition);
    f("OnlyHintForGoals", OnlyHintForGoals)("LevelTutorials", LevelTutorials);
}

void LevelData::Loaded()
{
    // Column 0 must exist here; ReadRows refuses a drawn board with fewer than two.
    Width = int(GridInit.size());
    Height = int(GridInit[0].size());
}

std::optional<int> IdPrioritizingData::GetIndex(int available) const
{
    // Steps back from the first entry that asks for more room: with entries 5, 10 and 20, 15 free
    // cells give index 1. Three free cells give 0, and 20 or more give nothing.
    auto next = std::ranges::find_if(
        SpacePriorities, [&](const SpacePriorityWeight& p) { return p.AvailableCell > available; });
    if (next == SpacePriorities.end()) return {};
    return std::max(int(next - SpacePriorities.begin()) - 1, 0);
}

int ExtraMovesData::GetMoveCount(int level, int lastLevelLostCount) const
{
    constexpr int FirstHelpedLevel = 100, UnhelpedLosses = 5, MostHelpedLosses = 6, MovesPerLoss = 5;
    if (level < FirstHelpedLevel) return MovesCount;
    // Seven losses at level 100 add 5 * 2 = 10 moves; from eleven losses on it stays at 30.
    return MovesCount + MovesPerLoss * std::clamp(lastLevelLostCount - UnhelpedLosses, 0, MostHelpedLosses);
}
}  // namespace Core
