/*
 * Checks that a game can be taken back to an earlier board and played again from there with the
 * same result. WholeGames plays the levels with several seeds and hands each command to the test.
 * One test stops the last fill at a random move, follows on Screen what a player has seen, and
 * compares that with the board after GridRevert; what counts as shown is told by the Status of the
 * changes and moves, which must be set before the revert. The others repeat a move from saved
 * state, or take back a fill that has not begun.
 */
#include "Board/Changes/ChangeTreeUtils.h"
#include "Board/Simulation/GoldenGame.h"
#include "Board/Simulation/Player.h"
#include "Engine/Data/Assets.h"
#include <cstdlib>
#include <gtest/gtest.h>

using namespace Core;

namespace
{
// What a player sees of the pieces in the middle while a fill plays.
class Screen
{
public:
    explicit Screen(const FillChange& fill)
    {
        // Pieces are followed by their unique id, since their cells change while the fill plays.
        for (const Cell& cell : fill.GridBeforeChange()->Grid().GetCells())
            if (const PieceData* piece = cell.Middle()) _places[piece->UniqueId.Value] = cell.Coord;
    }

    // Shows the first moves, and of what happened between them only what made room for them. False: cannot say which.
    bool Play(FillChange& fill, size_t moves)
    {
        fill.Status = PlayStatus::Playing;
        size_t next = 0;
        for (size_t i = 0; i < moves; ++i)
        {
            MoveData& move = fill.Moves[i];
            bool comesIn = !move.PieceToMove.Index;
            // A move has to wait while its destination is taken, or while the piece to move does
            // not exist yet; a piece without an Index comes in from outside and needs no earlier
            // place. Changes are shown in their order until both are settled, and next goes on
            // from move to move, so that none is shown twice. If they run out first, the order
            // cannot be told.
            while (IsTaken(move.Destination) || (!comesIn && !_places.contains(move.PieceToMove.Id.Value)))
            {
                if (next == fill.SubChanges().size()) return false;
                Show(*fill.SubChanges()[next++]);
            }
            _places[move.PieceToMove.Id.Value] = move.Destination;
            move.Status = PlayStatus::Completed;
        }
        return true;
    }

    std::string DifferenceTo(const GridCells& grid) const
    {
        std::string text;
        for (const Cell& cell : grid.GetCells())
        {
            const PieceData* piece = cell.Middle();
            if (!piece) continue;
            auto shown = _places.find(piece->UniqueId.Value);
            if (shown == _places.end()) text += "not on the screen: " + piece->ToString() + "\n";
            else if (shown->second != cell.Coord) text += "elsewhere on the screen: " + piece->ToString() + "\n";
        }
        return text;
    }

private:
    bool IsTaken(Vector2Int place) const
    {
        return std::ranges::any_of(_places, [=](const auto& piece) { return piece.second == place; });
    }
    void Remove(const PiecePointer& piece) { _places.erase(piece.Id.Value); }
    void Add(const NewPieceData& piece)
    {
        if (piece.Layer == PieceLayer::Middleground) _places[piece.InstanceId.Value] = piece.Index;
    }
    void Show(Change& change)
    {
        change.Status = PlayStatus::Completed;
        // The nested changes take effect before the change itself, and pieces are removed before
        // those that replace them are added, so that a new piece on the same cell is not lost.
        for (Change* sub : change.SubChanges()) Show(*sub);
        if (const auto* match = As<MatchChange>(&change))
            for (const PiecePointer& piece : *match->DestroyedCells) Remove(piece);
        else if (const auto* destroy = As<DestroyChange>(&change)) Remove(destroy->Piece);
        else if (const auto* launch = As<LaunchChange>(&change)) Remove(launch->BoosterPiece);
        else if (const auto* create = As<CreatePieceChange>(&change)) Add(create->Piece);
        else if (const auto* merge = As<MergeChange>(&change))
        {
            for (const PiecePointer& piece : merge->MergedPieces) Remove(piece);
            Add(merge->CreatedBooster);
        }
        for (const NewPieceData& piece : change.GetAllPiecesToCreate()) Add(piece);
    }

    std::map<int, Vector2Int> _places;
};

// `--gtest_random_seed=N` plays other games.
struct WholeGames : testing::Test
{
    const int Seed = GTEST_FLAG_GET(random_seed);
    Files Place{"", "assets"};
    Assets Source{Place};
    BoardAssets Shared{Source};

    void Play(int games, const std::function<void(SimulatedGame&, const Command&)>& turn)
    {
        // The ranges of different seeds do not overlap: with 4 games, Seed 0 plays 1 to 4 and Seed
        // 1 plays 5 to 8.
        for (const std::string& address : Source.In("levels"))
            for (int seed = Seed * games + 1; seed <= (Seed + 1) * games; ++seed)
            {
                SCOPED_TRACE(address + ", seed " + std::to_string(seed));
                SimulatedGame game(*Source.Load<LevelData>(address), Shared, seed);
                Player player(Player::Style::Hint, Shared, seed);
                for (int i = 0; i < 60 && !game.IsEnded(); ++i) turn(game, player.Next(game.Model));
            }
    }
};

void ShowAll(Change& change)
{
    change.Status = PlayStatus::Completed;
    if (auto* fill = As<FillChange>(&change))
        for (MoveData& move : fill->Moves) move.Status = PlayStatus::Completed;
    for (Change* sub : change.SubChanges()) ShowAll(*sub);
}
void ShowNothing(Change& change)
{
    change.Status = PlayStatus::NotPlayed;
    for (Change* sub : change.SubChanges()) ShowNothing(*sub);
}
}  // namespace

// The player moves on while the last fill is somewhere between its first and its last move.
TEST_F(WholeGames, TheBoardTakesBackExactlyWhatTheScreenNeverShows)
{
    Core::Random cut(Seed + 1);
    int rollbacks = 0, failures = 0;
    Play(4, [&](SimulatedGame& game, const Command& command) {
        GridResult result = game.Do(command);
        if (!result.Root) return;
        // The order matters: everything is marked as shown, then the root as still playing, and
        // only then is the last fill with its moves set back to not played. Screen.Play marks
        // again what it shows, and the revert has to keep just that.
        ShowAll(*result.Root);
        result.Root->Status = PlayStatus::Playing;
        FillChange* fill = nullptr;
        for (Change* change : result.Root->SubChanges())
            if (auto* next = As<FillChange>(change)) fill = next;
        if (!fill || ChangeTreeUtils::GetDeepestChange<FillChange>(fill) != fill) return;  // the board was shuffled
        ShowNothing(*fill);
        for (MoveData& move : fill->Moves) move.Status = PlayStatus::NotPlayed;

        Screen screen(*fill);
        // The cut lies between 0 and the number of moves, both included, so a fill may be stopped
        // before its first move or after its last.
        if (!screen.Play(*fill, size_t(cut.Next(int(fill->Moves.size()) + 1)))) return;
        GridCopy whole = game.Model.Grid.Clone();
        std::vector<LevelGoalData> goals = game.Model.Goals.GetGoals();
        ++rollbacks;
        try
        {
            GridRevert().Revert(game.Model.Grid, game.Model.Goals, result.Root.get());
            EXPECT_EQ(screen.DifferenceTo(game.Model.Grid), "") << result.Root->PrettyPrint();
        }
        catch (const std::exception&)
        {
            // A revert that throws must leave the board as it was before the attempt.
            ++failures;
            EXPECT_EQ(game.Model.Grid.PrettyPrint(), whole->Grid().PrettyPrint());
        }
        // The whole result is put back, board and goals, so that the next command continues the
        // real game and not the one that was cut short.
        game.Model.Grid.EndRequest();
        game.Model.Grid.Revert(*whole);
        game.Model.Goals.Revert(goals);
    });
    // Turns without a usable fill return early; this makes sure that enough were really tested.
    EXPECT_GT(rollbacks, 1000);
    EXPECT_EQ(failures, 0);
}

// Nothing that a move depends on lies outside the board, the goals and the generator.
TEST_F(WholeGames, TheSameMoveOnTheSameBoardIsTheSame)
{
    Play(1, [&](SimulatedGame& game, const Command& command) {
        LevelModel& model = game.Model;
        model.Grid.Revert(*model.Grid.Clone());  // forgets what copies forget
        GridCopy board = model.Grid.Clone();
        std::vector<LevelGoalData> goals = model.Goals.GetGoals();
        RandomState random = model.Random.SaveState();
        int moves = model.Controller.GetRemainingMoves(), weights = model.Grid.WeightState;
        auto play = [&] {
            // Takes a fresh id as the mark for this run. If it is 500, an id of 503 is written as
            // \"new 3\", while 480 stays 480, so two runs can be compared although their ids
            // differ. The largest int is kept as it is. The 9 skips the length of the text
            // searched for.
            int before = model.Grid.NewInstanceId().Value;
            std::string line = JsonLine(game, game.Do(command), false), counted;
            for (size_t i = 0; i < line.size();)  // numbers go on, so new pieces are counted from here
            {
                size_t found = line.find("{\"Value\":", i);
                counted.append(line, i, found - i);
                if (found == line.npos) break;
                int value = std::atoi(&line[found + 9]);
                counted += value > before && value < 2147483647 ? "new " + std::to_string(value - before)
                                                                : std::to_string(value);
                i = line.find('}', found);
            }
            return counted;
        };
        auto again = [&] {
            model.Grid.Revert(*board);
            model.Goals.Revert(goals);
            model.Random.LoadState(random);
            model.Grid.RevetWeight(weights);
            // Moves can only be added here, so the difference is: with 20 before and 19 now, 1 is
            // added.
            model.Controller.AddAdditionalMove(moves - model.Controller.GetRemainingMoves());
            return play();
        };
        std::string first = play(), second = again();
        // Each round compares two successive plays, so the later ones both start with the widened
        // weights. A difference that remains after five rounds is a failure.
        for (int i = 0; i < 5 && first != second; ++i)  // spawn weights remember the widest choice there has been
        {
            first = std::move(second);
            second = again();
        }
        // The first character that differs. The message begins up to 150 characters before it, or
        // at the start of the line if it comes earlier.
        size_t same = size_t(std::ranges::mismatch(first, second).in1 - first.begin());
        EXPECT_TRUE(first == second) << command.ToString() << ": "
                                     << first.substr(same - std::min<size_t>(same, 150), 200)
                                     << "\nthen:      " << second.substr(same - std::min<size_t>(same, 150), 200);
    });
}

// The screen has shown nothing of the fill.
TEST_F(WholeGames, AFillThatHasNotBegunNeverHappened)
{
    Play(2, [&](SimulatedGame& game, const Command& command) {
        LevelModel& model = game.Model;
        GridResult result = game.Do(command);
        FillChange* fill = ChangeTreeUtils::GetFirstChange<FillChange>(result.Root.get());
        if (!fill) return;
        // The statuses inside the fill are left as the game made them; only the root is marked as
        // begun. The board must then equal the copy taken before the first fill, and the next
        // command is played from this reverted board.
        result.Root->Status = PlayStatus::Playing;
        GridRevert().Revert(model.Grid, model.Goals, result.Root.get());
        EXPECT_EQ(model.Grid.PrettyPrint(), fill->GridBeforeChange()->Grid().PrettyPrint());
    });
}
