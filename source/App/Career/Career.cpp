#include "App/Career/Career.h"
#include "App/Tour/Finger.h"
#include "Common/Menu/BankIds.h"
#include "Common/Scenes/SceneRoots.h"
#include "Common/Tutorial/TutorialView.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Network/IConnection.h"
#include "Gameplay/Core/Level/LevelModel.h"
#include "Gameplay/Merge/Visual/MergeGridView.h"
#include "Gameplay/UI/GamePlayInstaller.h"
#include "Meta/Home/MainMenuSequencer.h"
#include "Server/Hosting/InProcessServer.h"

namespace
{
constexpr double TurnSeconds = 0.5;
constexpr int MostTurnsBetweenBoards = 400, MostLossesInARow = 60;
constexpr int TeamLevel = 20;
constexpr int WinsBetweenMergeVisits = 4, TurnsOfMergeVisit = 40;
constexpr int CoinsToPlayOn = 2000;

// The first of these that can be pressed is pressed: what is offered comes before the ways out.
constexpr std::string_view WelcomeButtons[] = {"GotIt", "ClaimItem", "ClaimPrize", "Claim", "Btn_EnterChampion",
    "PlayMiniGameMenuDialog/Play", "PlayDialog/Play", "Continue"};
constexpr std::string_view WaysOut[] = {"QuitPanelDialog/Stay", "Close"};

struct ServerWallet
{
    Amounts Wallet;
    void Fields(FieldList& f) { f("Wallet", Wallet); }
};
}  // namespace

void Career::Play()
{
    _tour.Start({});
    _firstDay = _tour.Get<Clock>().Utc();
    _tour.Get<LevelSeed>().Value = _settings.Seed * 1000;
    while (!_isDone)
    {
        if (++_turnsSinceBoard > MostTurnsBetweenBoards) throw std::runtime_error("stuck: no level is reached");
        _tour.Pass(TurnSeconds);
        TakeNotes();
        TakeTurn();
    }
    CompareWallets();
}

std::string Career::Summary() const
{
    return Format("won={0} lost={1} days={2} coins={3} screens={4} rebuilds={5}", _won, _lost, _days, _coins,
        _screens.size(), _rebuilds);
}

int Career::Owned(std::string_view id) { return _tour.Get<UserWallet>()[id]; }

void Career::TakeNotes()
{
    _days = int(std::chrono::floor<std::chrono::days>(_tour.Get<Clock>().Utc() - _firstDay).count());
    _coins = Owned(BankId::Coin);
    const ScreenState screen = _tour.Look();
    for (const Component* shown : _tour.Get<SceneTree>().Root().AllInChildren<SpawnableComponent>())
    {
        const std::string name = _tour.Get<ComponentTypes>().Get(typeid(*shown)).Name;
        const bool isScreen = name.ends_with("Dialog") || name.ends_with("Page");
        if (isScreen && screen.IsSeen(shown->Owner())) _screens.insert(name);
    }
}

void Career::TakeTurn()
{
    const int withoutChoice = std::exchange(_turnsWithoutChoice, 0);
    if (IsBoardWaiting()) return PlayLevel();
    if (_hand.Press("ConnectFailDialog/Cancel")) return GiveUpOffer();
    if (_skipsMiniGame && _hand.Press("PlayMiniGameMenuDialog/Skip")) return;
    if (_hand.PressFirst(WelcomeButtons)) return;
    if (_hand.Sees("MiniGameFrame")) return PlayMiniGame();
    if (_hand.Sees("MergeDialog") && (_mergeTurnsLeft > 0 || _hand.Sees("TutorialHighlight"))) return MergeOnce();
    if (IsAtHome()) return ActAtHome();
    _turnsWithoutChoice = withoutChoice + 1;
    if (withoutChoice >= 2) AnswerDialog();  // until then its better buttons may be on their way in
}

void Career::AnswerDialog()
{
    constexpr int TurnsUntilBack = 20;
    if (_hand.Sees("TutorialHighlight") && _hand.PressAny("Highlight")) return;  // what it points at
    if (Owned(BankId::Coin) >= CoinsToPlayOn && _hand.Press("OutOfMoveDialog/KeepPlaying"))
    {
        --_lost;  // not yet, after all
        return;
    }
    if (_hand.PressFirst(WaysOut)) return;
    if (!_hand.CanPress("Btn_Play") && _hand.Press("Tab_Home")) return;
    if (_turnsWithoutChoice % TurnsUntilBack == 0) _hand.Do({"back"});
    else if (!_hand.CanPress("Btn_Play")) _hand.Do({"tap", "50%,70%"});  // opens a chest
}

// What needs the network stays on offer, and would be asked for without end.
void Career::GiveUpOffer()
{
    _tour.Pass(1);
    _hand.PressFirst(WaysOut);
}

// ---- the menu ----

bool Career::IsAtHome()
{
    const Ref<MainMenuParent> menu = _tour.Get<SceneRoots>().Menu;
    return menu && _hand.CanPress("Btn_Play") && !menu->Owner().In().Get<MainMenuSequencer>().IsRunning();
}

void Career::ActAtHome()
{
    const bool isInLesson = _hand.Sees("TutorialView");
    if (_won >= _settings.Wins) _isDone = true;
    else if ((Owned(BankId::Heart) == 0 || _won >= _nextNight) && !isInLesson) LetTimePass();
    else if (Owned(BankId::Level) >= TeamLevel && !_isInTeam && !_isOffline && !isInLesson) JoinTeam();
    else if (Owned(BankId::Level) > 0 && _won >= _nextMergeVisit && _hand.Press("Btn_Merge"))
    {
        _nextMergeVisit = _won + WinsBetweenMergeVisits;
        _mergeTurnsLeft = TurnsOfMergeVisit;
    }
    else _hand.Press("Btn_Play");
}

void Career::LetTimePass()
{
    _nextNight = _won + WinsOfADay;
    _hand.Do({"away", "+1d"});
    _tour.Pass(2);
    if (_hand.Press("DailyReward")) _tour.Settle();
}

void Career::JoinTeam()
{
    _tour.Pass(2);
    if (!IsAtHome() || _hand.Sees("TutorialView")) return;
    _hand.Do({"press", "Tab_Team"});
    _tour.Pass(2);
    _hand.Press("Btn_JoinTeam");
    GiveNameIfAsked();
    _hand.Do({"press", "SearchTab"});
    _hand.Do({"type", "SearchPage/Field", "Bees"});
    _hand.Do({"enter"});
    _hand.Do({"press", "TeamRow[Busy Bees]/View"});
    _hand.Do({"press", "TeamInfoPage/Join"});
    GiveNameIfAsked();
    _tour.Pass(2);
    _hand.Press("TeamInfoPage/Join");
    _hand.Do({"wait", "TeamInfoPage/Leave"});
    TakeNotes();
    _hand.Do({"back"});
    _hand.Do({"wait", "InputBar"});
    _isInTeam = true;
}

void Career::GiveNameIfAsked()
{
    _hand.Do({"if", "ChangeNameDialog", "type", "ChangeNameDialog/Field", "Roya"});
    _hand.Do({"if", "ChangeNameDialog", "press", "ChangeNameDialog/Save"});
}

// A lesson allows one move only, so the twins are chosen by chance, and an egg is tried in between.
void Career::MergeOnce()
{
    const bool triesEgg = --_mergeTurnsLeft % 3 == 0;
    if (!triesEgg && _hand.CanPress("MergeDialog/Close") && MergeTwins()) return;
    if (_hand.Press("AddEgg") || MergeTwins()) return;
    if (!_hand.Sees("TutorialHighlight")) _hand.PressFirst(WaysOut);
    else if (!_hand.PressAny("Highlight")) _hand.Press("Highlight");
}

bool Career::MergeTwins()
{
    const auto* board = _tour.Get<SceneTree>().First<MergeGridView>();
    if (!board) return false;
    std::vector<std::pair<Vector2Int, Vector2Int>> twins;
    for (const auto& from : board->GetCells())
        for (const auto& to : board->GetCells())
        {
            const PieceViewHandle one = from->Middle(), other = to->Middle();
            if (from != to && one && other && one->Id() == other->Id() && one->Id() != Core::PieceId::BlockMid)
                twins.emplace_back(one->Coord(), other->Coord());
        }
    if (twins.empty()) return false;
    const auto [from, to] = twins[_hand.Choose(twins.size())];
    _hand.Do({"drag", Format("Tile_{0}_{1}", from.X, from.Y), Format("Tile_{0}_{1}", to.X, to.Y)});
    return true;
}

// ---- levels and mini-games ----

bool Career::IsBoardWaiting()
{
    const Ref<GameParent> game = _tour.Get<SceneRoots>().Game;
    const GridView* board = game ? game->World().FindInChildren<GridView>() : nullptr;
    return board && board->IsActive() && board->Inited() && !board->IsGameEnded() && _hand.Sees("Hud") &&
           !_hand.Sees("OutOfMoveDialog");
}

void Career::PlayLevel()
{
    const Ref<GridView> board = Finger(_tour).Board();
    const int rebuildsBefore = board->Rebuilds();
    if (_settings.HasFlakyNetwork && _hand.Choose(3) == 0)
    {
        _isOffline = !_isOffline;
        _hand.Do({"network", _isOffline ? "off" : "on"});
    }
    _tour.MoveSeed = int(_hand.Choose(1'000'000));  // some levels have only a few boards
    while (!board->IsGameEnded()) _hand.Do({"move"});
    _rebuilds += board->Rebuilds() - rebuildsBefore;
    ++_tour.Get<LevelSeed>().Value;
    _turnsSinceBoard = 0;
    _skipsMiniGame = false;

    const bool isWon = board->Owner().In().Get<Core::LevelModel>().Controller.IsWin();
    ++(isWon ? _won : _lost);
    _lossesInARow = isWon ? 0 : _lossesInARow + 1;
    Log::Info("{0}{1}", Tour::StepMark, Summary());
    if (_lossesInARow > MostLossesInARow) throw std::runtime_error("stuck: the hints do not win this level");
}

// Without skill: most games are soon over that way, and pay a little. The others are left.
void Career::PlayMiniGame()
{
    constexpr int Touches = 60;
    for (int touch = 0; touch < Touches && !_hand.Sees("MiniGameReplayDialog"); ++touch)
    {
        if (_hand.Sees("MiniGameTryAgainDialog") || !_hand.Sees("MiniGameFrame")) return;
        if (_hand.Sees("SwipeHint")) _hand.Do({"feed", "all"});
        else if (!_hand.Press("Intro")) _hand.TapAnywhere();
        _tour.Pass(TurnSeconds);
    }
    TakeNotes();
    _hand.Do({"back"});
    _tour.Pass(3);
    if (_hand.Sees("MiniGameTryAgainDialog")) return;
    _hand.Press("MiniGameFrame/Exit");
    _tour.Pass(3);
    _skipsMiniGame = true;
}

// ---- the end ----

void Career::CompareWallets()
{
    constexpr double Patience = 180;  // seconds, for what has been queued without a network
    _hand.Do({"network", "on"});
    _tour.Await(
        [&]() -> std::string {
            const auto& connection = _tour.Get<IConnection>();
            if (!connection.IsOnline()) return "the game does not come online again";
            const std::string answer =
                _tour.Get<Server::InProcessServer>().CallAs(connection.GetUserId(), "wallet_get");
            const Amounts server = FromJson<ServerWallet>(std::string_view(answer)).Wallet;
            std::set<std::string> ids;
            for (const auto& [id, amount] : server) ids.insert(id);
            for (const auto& [id, amount] : _tour.Get<UserWallet>().Wallet()) ids.insert(id);
            std::string differences;
            for (const std::string& id : ids)
                if (Owned(id) != server.Or(id, 0))
                    differences += Format("the wallet has {0}={1}, the server {2}. ", id, Owned(id), server.Or(id, 0));
            return differences;
        },
        Patience);
}
