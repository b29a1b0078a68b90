/*
 * Plays levels without a person, by scoring what can be done on the board and sending the chosen
 * command to a simulated game. Each turn collects hints and boosters that can be tapped, scores
 * them by kind and by nearby goals, adds some chance and picks according to style. A loop repeats
 * this until the game ends or a limit is hit, then spends what a win has left over. All chance
 * comes from the player's one generator, so adding, dropping or reordering a draw changes the
 * games that follow from a seed.
 */
#include "Board/Simulation/Player.h"

namespace Core
{
namespace
{
constexpr Vector2Int Steps[] = {{1, 0}, {-1, 0}, {0, 1}, {0, -1}};
constexpr int MostCommands = 5000;
}  // namespace

Command Player::Next(LevelModel& board)
{
    // Half the turns of the random style skip the scoring. Other styles draw nothing here, as the
    // style is tested first.
    if (_style == Style::Random && _random.Next(2) == 0) return RandomCommand(board);
    ScoreChoices(board);
    if (_choices.empty()) return RandomCommand(board);
    // Uniform among the choices: the scores do not count in this style.
    if (_style == Style::Random) return _choices[size_t(_random.Next(int(_choices.size())))].What;
    if (_style == Style::Hasty) OverlookMost();
    return std::ranges::max_element(_choices, {}, &Choice::Score)->What;
}

// Shuffles just the first three places, each with a partner from its own place onwards, so every
// choice is equally likely to be kept. With eight choices the partners come from 0 to 7, 1 to 7
// and 2 to 7; with three or fewer none is dropped.
void Player::OverlookMost()
{
    constexpr size_t Seen = 3;
    for (size_t i = 0; i < Seen && i < _choices.size(); ++i)
        std::swap(_choices[i], _choices[size_t(_random.Next(int(i), int(_choices.size())))]);
    if (_choices.size() > Seen) _choices.resize(Seen);
}

Command Player::RandomCommand(const LevelModel& board)
{
    const GridData& grid = board.Grid;
    // Reaches one cell beyond each edge: -1 to 9 on a board 9 wide. Braces fix the order of the
    // two draws, x before y.
    Vector2Int at{_random.Next(-1, grid.Width + 1), _random.Next(-1, grid.Height + 1)};
    // Out of 100: 2 power-ups, 1 purchase of moves, 12 taps, 10 swaps over two cells and 75 over
    // one.
    int what = _random.Next(100);
    if (what < 2) return {.What = Command::Kind::Power, .From = at, .PowerUp = PowerUpType(_random.Next(4))};
    if (what < 3) return {.What = Command::Kind::Moves};
    if (what < 15) return {.What = Command::Kind::Tap, .From = at};
    Vector2Int step = Steps[_random.Next(4)];
    if (what < 25) step = step + step;  // a long drag
    return {.From = at, .To = at + step};
}

// Everything the player could do, and how much it helps. Nobody sees the best move every time.
void Player::ScoreChoices(LevelModel& board)
{
    _choices.clear();
    _hints.clear();
    board.Controller.GetHint(_hints);
    for (const HintCoordinate& hint : _hints)
    {
        // The last cell is where a piece goes; of two boosters the first is the partner.
        Vector2Int to = hint.Type == HintType::MatchPiece ? hint.Coordinates.back() : hint.Coordinates.front();
        _choices.push_back({{.From = hint.PieceToMove, .To = to}, ScoreOf(hint, board)});
    }
    for (const Cell& cell : board.Grid.GetCells())
        if (const PieceData* piece = cell.Middle(); piece && piece->CanLaunchInPlace && !cell.HasBlocker())
            _choices.push_back({{.What = Command::Kind::Tap, .From = cell.Coord}, 9 + GoalScoreAt(cell.Coord, board)});
    // Less than 6 is added, so chance only decides between choices closer than that: 12 can never
    // overtake 20.
    for (Choice& choice : _choices) choice.Score += _random.NextDouble() * 6;
}

double Player::ScoreOf(const HintCoordinate& hint, LevelModel& board) const
{
    auto valueIn = [](const auto& values, auto key) {
        auto value = values.find(key);
        return value == values.end() ? 0 : value->second;
    };
    // A lower value in the recipes scores higher, and a missing one counts as 0, which gives the
    // full 30. Goals around the cells are not considered for a combination.
    if (hint.Type == HintType::CombineBooster)
        return 30 - valueIn(_assets.Recipes->BoosterCombinationValue, hint.Result);
    double score = 20 - valueIn(_assets.Recipes->BoosterCreationValue, hint.ShapeType);
    for (Vector2Int at : hint.Coordinates) score += GoalScoreAt(at, board);
    return score;
}

// What a match at a cell does for the goals, seen from afar.
double Player::GoalScoreAt(Vector2Int at, LevelModel& board) const
{
    // Adds 2 for a goal in the middle, 3 once for a goal below or on top, and 2 for each of four
    // neighbours with a cover or a target. A goal piece on goal ground beside one covered cell
    // gives 2 + 3 + 2 = 7.
    auto isGoal = [&](const PieceData* piece) { return piece && board.Goals.IsGoal(piece->TargetId()); };
    double help = 0;
    const Cell* cell = board.Grid.GetCell(at);
    if (!cell) return 0;
    if (isGoal(cell->Middle())) help += 2;
    if (isGoal(cell->Bottom()) || isGoal(cell->Top())) help += 3;
    for (Vector2Int step : Steps)
        if (const Cell* next = board.Grid.GetCell(at + step))
            if (next->Top() || (next->Middle() && next->Middle()->Type == PieceType::Target)) help += 2;
    return help;
}

GameRecord PlayToEnd(
    SimulatedGame& game, Player::Style style, const BoardAssets& assets, int seed, const WatchGame& watch)
{
    Player player(style, assets, seed);
    GameRecord record;
    auto play = [&](const Command& command) {
        int before = game.Model.Controller.GetRemainingMoves();
        GridResult result = game.Do(command);
        bool moved = result.RemainingMoves < before;
        ++record.Commands;
        // Only swaps that cost a move count, so refused ones show up in Commands alone.
        record.Swaps += moved && command.What == Command::Kind::Swap;
        // Moves turned into rockets after a win were left over, not used.
        record.MovesUsed += moved && command.What != Command::Kind::Consume;
        if (watch) watch(command, result, moved);
    };
    while (!game.IsEnded() && record.Commands < MostCommands) play(player.Next(game.Model));
    // True when the loop stopped at MostCommands instead of at an end.
    record.IsStuck = !game.IsEnded();
    record.IsWon = game.IsWon();
    if (record.IsWon)
    {
        while (game.Model.Controller.GetRemainingMoves() > 0) play({.What = Command::Kind::Consume});
        play({.What = Command::Kind::End});
    }
    // Copied last, to include faults from the commands after a win.
    record.Faults = game.Faults;
    return record;
}

GameRecord PlayLevel(
    const LevelData& level, const BoardAssets& assets, int seed, Player::Style style, const WatchGame& watch)
{
    // The same seed feeds the board and the player, so it settles the whole game for a given level
    // and style.
    SimulatedGame game(level, assets, seed);
    return PlayToEnd(game, style, assets, seed, watch);
}
}  // namespace Core
