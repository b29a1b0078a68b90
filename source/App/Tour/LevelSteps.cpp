#include "App/FollowLessons.h"
#include "App/Tour/Finger.h"
#include "App/Tour/TourSteps.h"
#include "Board/Simulation/Player.h"
#include "Common/Analytics/Reports/ProgressionDataManager.h"
#include "Engine/Base/CommandLine.h"
#include "Gameplay/UI/Hints/HintManager.h"
#include "Gameplay/Visual/GridView.h"

namespace
{
constexpr double LongestMove = 60;  // seconds until the board rests

Core::LevelModel& ModelOf(const GridView& board) { return board.Owner().In().Get<Core::LevelModel>(); }

void AwaitRest(Tour& tour, const Ref<GridView>& board)
{
    tour.Await([&] { return board && board->Moving ? "the board does not come to rest" : ""; }, LongestMove);
}

GridView& RestingBoard(Tour& tour)
{
    const Ref<GridView> board = Finger(tour).Board();
    AwaitRest(tour, board);
    if (board->IsGameEnded()) throw std::runtime_error("the level has ended");
    return *board;
}

void FollowLessonsOf(Tour& tour, GridView& board)
{
    constexpr double LongestLesson = 120;  // seconds
    const Task<> following = FollowLessons(board.Owner().In(), board.Life());
    tour.Await([&] { return following.IsPending() ? "a lesson does not end" : ""; }, LongestLesson);
    if (std::exception_ptr error = following.Error()) std::rethrow_exception(error);
}

// At rest, and with its lessons done. They may have won the level.
GridView& FreeBoard(Tour& tour)
{
    GridView& board = RestingBoard(tour);
    FollowLessonsOf(tour, board);
    return board;
}

// A swap, or with equal cells a tap. The finger tries again while something lies over the board.
void TouchCells(Tour& tour, GridView& board, Vector2Int from, Vector2Int to)
{
    constexpr double SwapSeconds = 0.05;
    constexpr int Attempts = 5;
    Finger finger(tour);
    const int movesBefore = board.DebugMoveNum();
    for (int attempt = 0; board.DebugMoveNum() == movesBefore; ++attempt)
    {
        if (attempt == Attempts) throw std::runtime_error("the board does not take this move");
        tour.Pass(attempt);
        tour.Await([&] {
            const std::string cover = tour.Look().CoverAt(finger.PixelOf(from));
            return cover.empty() ? "" : "the board is covered by " + cover;
        });
        finger.Drag(finger.PixelOf(from), finger.PixelOf(to), SwapSeconds);
        for (int frame = 0; frame < 8 && board.DebugMoveNum() == movesBefore; ++frame) tour.Step();
    }
}

void MoveByHint(Tour& tour, GridView& board)
{
    FollowLessonsOf(tour, board);
    if (board.IsGameEnded()) return;
    const int seed = tour.MoveSeed + board.DebugMoveNum();
    Core::Player player(Core::Player::Style::Hint, board.Owner().In().Get<Core::BoardAssets>(), seed);
    const Core::Command move = player.Next(ModelOf(board));
    TouchCells(tour, board, move.From, move.What == Core::Command::Kind::Swap ? move.To : move.From);
}

void SetMovesLeft(GridView& board, int moves)
{
    ModelOf(board).Controller.AddAdditionalMove(moves - board.GetRemainingMove());
}

void NeedResult(GridView& board, bool isWin)
{
    const auto& controller = ModelOf(board).Controller;
    if (!controller.IsGameEnded()) throw std::runtime_error("the level goes on");
    if (controller.IsWin() != isWin) throw std::runtime_error(isWin ? "the level was lost" : "the level was won");
}

void SwapStep(Tour& tour, Words words)
{
    GridView& board = RestingBoard(tour);
    TouchCells(tour, board, Finger::ReadCell(words.front()), Finger::ReadCell(words.back()));
    AwaitRest(tour, board);
}

void MoveStep(Tour& tour, Words words)
{
    for (int left = words.empty() ? 1 : CommandLine::WholeNumber(words[0]); left > 0; --left)
    {
        GridView& board = RestingBoard(tour);
        MoveByHint(tour, board);
        AwaitRest(tour, board);
    }
}

void PlayStep(Tour& tour, Words)
{
    constexpr int MostMoves = 300;
    GridView& board = RestingBoard(tour);
    const bool isBonus = board.Owner().In().Get<Core::LevelData>().BonusLevel;  // won when its moves run out
    while (!ModelOf(board).Controller.IsGameEnded())
    {
        AwaitRest(tour, board);
        if (!isBonus && board.GetRemainingMove() == 1) SetMovesLeft(board, 2);  // no change of a level breaks a tour
        if (board.DebugMoveNum() > MostMoves) throw std::runtime_error("the hints do not win this level");
        MoveByHint(tour, board);
    }
    NeedResult(board, true);
}

void WinStep(Tour& tour, Words words)
{
    GridView& board = FreeBoard(tour);
    if (ModelOf(board).Controller.IsGameEnded()) return NeedResult(board, true);
    auto goals = ModelOf(board).Goals.GetGoals();
    for (Core::LevelGoalData& goal : goals) goal.Count = 0;
    ModelOf(board).Goals.Revert(goals);
    board.ForceSetLevelTargets(goals);
    SetMovesLeft(board, words.empty() ? 0 : CommandLine::WholeNumber(words[0]));
    MoveByHint(tour, board);  // ends the level and takes no move
    NeedResult(board, true);
}

void LoseStep(Tour& tour, Words)
{
    GridView& board = FreeBoard(tour);
    SetMovesLeft(board, 1);
    MoveByHint(tour, board);
    NeedResult(board, false);
}

void MadeStep(Tour& tour, Words words)
{
    auto& record = tour.Get<ProgressionDataManager>();
    const int count = CommandLine::WholeNumber(words[1]) - record.PieceMadeCount(words[0]);
    if (!record.OnPieceDestroyed(words[0], count)) record.OnBoosterCreated(words[0], count);
}

bool IsHintShown(Tour& tour) { return Finger(tour).Board().Owner().In().Get<HintManager>().Hint(); }

void NoHintStep(Tour& tour, Words words)
{
    for (int frames = int(CommandLine::Number(words[0]) * Tour::FramesPerSecond); frames > 0; --frames, tour.Step())
        if (IsHintShown(tour)) throw std::runtime_error("a hint is shown");
}
}  // namespace

std::span<const TourStep> LevelSteps()
{
    static constexpr TourStep Steps[] = {
        {"board", [](Tour& tour, Words) { RestingBoard(tour); }},
        {"lessons", [](Tour& tour, Words) { FreeBoard(tour); }},
        {"swap X,Y X,Y", SwapStep},
        {"fire X,Y", SwapStep},
        {"move [COUNT]", MoveStep},
        {"play", PlayStep},
        {"win [MOVES-LEFT]", WinStep},
        {"lose", LoseStep},
        {"made PIECE COUNT", MadeStep},
        {"hint", [](Tour& tour, Words) { tour.Await([&] { return IsHintShown(tour) ? "" : "no hint is shown"; }); }},
        {"no-hint SECONDS", NoHintStep},
    };
    return Steps;
}
