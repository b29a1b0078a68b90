/*
 * Opens one level directly from launch settings and, when told to, plays it with simulated touches
 * and prints a line about the result. Run goes through Open, which loads the game scene, and then
 * PlayLevel, which asks a Core::Player for moves and sends them through Do and Touch to the
 * Pointer. Open has to finish first, because the board is looked up in the scene tree. The launch
 * seed goes to both the level and the player, and a lost level can be played once more with the
 * next seed.
 */
#include "App/AutoPlay.h"
#include "App/FollowLessons.h"
#include "App/StartingWallet.h"
#include "Board/Pieces/BoardAssets.h"
#include "Common/Level/CurrentLevel.h"
#include "Common/Level/LevelsData.h"
#include "Common/Scenes/LoadingPanel.h"
#include "Common/Scenes/VelmoraScenes.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Interface/Pointer.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/UserWallet.h"
#include "Gameplay/UI/ComposeLevel.h"
#include "Gameplay/UI/GameplayCoreInstaller.h"
#include "Gameplay/Visual/GridView.h"
#include <iostream>

AutoPlay::AutoPlay(Scope& project, LevelLaunch launch) : _project(project), _launch(launch)
{
    project.Add<LevelSeed>().Value = launch.Seed;
}

Task<> AutoPlay::Run()
{
    // A local of the coroutine is destroyed at each co_return and also when an exception leaves
    // Run, so IsOver turns true after a failure too.
    struct AtEnd
    {
        bool& IsOver;
        ~AtEnd() { IsOver = true; }
    } atEnd{_isOver};
    co_await Open();
    if (!_launch.PlaysItself) co_return;
    co_await PlayLevel();
    if (_isWon || !_launch.PlaysAgain) co_return;
    // The seed must change before Open loads the level again. Raising it in _launch as well gives
    // the new Player and the printed line the same number: a loss with seed 1 is followed by a
    // game with seed 2.
    _project.Get<LevelSeed>().Value = ++_launch.Seed;
    co_await Open();
    co_await PlayLevel();
}

Task<> AutoPlay::Open()
{
    _begun = std::chrono::steady_clock::now();
    _firstFrame = _project.Loop().Frame();
    const auto& levels = _project.Get<LevelsData>();
    if (_launch.Level < 1 || _launch.Level > levels.LevelCount())
        throw std::invalid_argument(Format("settings/levels.json lists the levels 1 to {0}", levels.LevelCount()));
    if (_launch.WarmUp < 0 || _launch.WarmUp > levels.TutorialLevelCount)
        throw std::invalid_argument(Format("the warm-ups are 1 to {0}", levels.TutorialLevelCount));
    auto& current = _project.Get<CurrentLevel>();
    current.Level = _launch.Level - 1;
    // The wallet counts from 0, the launch from 1: warm-up 2 becomes index 1. With warm-up 0 the
    // index equals the count of warm-ups, which means that all are behind the player.
    current.TutorialLevel = _launch.WarmUp > 0 ? _launch.WarmUp - 1 : levels.TutorialLevelCount;
    BringNewPlayerTo(current);
    // Asked for before the loading begins, so that a message sent while LoadGame still runs is not
    // missed.
    Task<DoneLoadGame> stands = _project.Get<Topic<DoneLoadGame>>().Next(Life());
    co_await _project.Get<VelmoraScenes>().LoadGame();
    co_await stands;
}

// The dialogs after a level and the menu go by the wallet. Whoever has played before keeps their own place.
void AutoPlay::BringNewPlayerTo(const CurrentLevel& level) const
{
    const auto& wallet = _project.Get<UserWallet>();
    if (wallet[BankId::Level] == 0 && wallet[BankId::TutorialLevel] == 0)
        SetWallet(_project, {{BankId::TutorialLevel, level.TutorialLevel}, {BankId::Level, level.Level}});
}

GridView& AutoPlay::Board() const { return *_project.Get<SceneTree>().First<GridView>(); }

Task<> AutoPlay::PlayLevel()
{
    GridView& board = Board();
    co_await WaitUntil([&] { return board.Inited(); }, Life());
    Scope& level = board.Owner().In();
    auto& model = level.Get<Core::LevelModel>();
    Core::Player player(Core::Player::Style::Hint, level.Get<Core::BoardAssets>(), _launch.Seed);
    for (int unheard = 0; !board.IsGameEnded();)
    {
        co_await FollowLessons(level, Life());
        // The lessons make moves of their own, which may have ended the game.
        if (board.IsGameEnded()) break;

        Core::Command move = player.Next(model);
        const int before = board.GetRemainingMove();
        bool isHeard = co_await Do(move);
        unheard = isHeard ? 0 : unheard + 1;  // in a hurry the piece may not have come down yet
        // Without hurry the first unheard move throws. In a hurry 100 in a row are forgiven and
        // the 101st throws; one that is heard starts the count again.
        if (unheard > (_launch.Hurries ? 100 : 0))
            throw std::runtime_error("the board does not answer to " + move.ToString());
        if (!_launch.Hurries) co_await WaitUntil([&] { return !board.Moving; }, Life());
        else if (board.GetRemainingMove() == before)
            co_await Frames(30, Life());  // refused: nobody tries that again at once
    }
    co_await WaitWhile([&] { return board.Moving; }, Life());
    _isWon = board.Result().IsWin;
    // Moves made are the level's allowance less what is left: 20 with 8 remaining prints moves=12.
    Report(board, level.Get<Core::LevelData>().MoveCount() - board.GetRemainingMove());
}

Task<bool> AutoPlay::Do(Core::Command move)
{
    GridView& board = Board();
    int before = board.DebugMoveNum();
    co_await Touch(move.From, move.What == Core::Command::Kind::Swap ? move.To : move.From);
    // The board may take a touch some frames later, so its move number is watched for up to 8
    // frames, and no longer than needed.
    for (int frames = 0; frames < 8 && board.DebugMoveNum() == before; ++frames) co_await NextFrame(Life());
    co_return board.DebugMoveNum() != before;
}

Task<> AutoPlay::Touch(Vector2Int from, Vector2Int to)
{
    GridView& board = Board();
    auto& pointer = _project.Get<Pointer>();
    auto pixelOf = [&](Vector2Int cell) {
        return _project.Get<Screen>().Main()->ToScreen(board.GetWorldPosition(cell, Core::PieceLayer::Middleground));
    };
    pointer.Press(pixelOf(from));
    co_await Frames(2, Life());
    // A swap is dragged 60% of the way, from pixel 100 towards 200 as far as 160. With equal cells
    // the pointer stays where it is, which makes a tap.
    if (from != to) pointer.MoveTo(Lerp(pixelOf(from), pixelOf(to), 0.6f));
    co_await Frames(2, Life());
    pointer.Release();
}

void AutoPlay::Report(const GridView& board, int moves)
{
    // Time and frames both count from the start of Open, so loading is included, and a second game
    // begins from zero.
    double seconds = std::chrono::duration<double>(std::chrono::steady_clock::now() - _begun).count();
    std::cout << Format("level={0} seed={1} result={2} moves={3} frames={4} seconds={5:0.0} rebuilds={6}",
                     _launch.Level, _launch.Seed, _isWon ? "won" : "lost", moves, _project.Loop().Frame() - _firstFrame,
                     seconds, board.Rebuilds())
              << std::endl;
}
