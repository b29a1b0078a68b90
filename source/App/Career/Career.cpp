/*
 * Plays the game from start to finish by pressing what is on the screen, until the wanted number
 * of wins is reached, and then compares the device's wallet with the server's. Play repeats one
 * cycle: let time pass, take notes, take a turn, check the log. TakeTurn goes by the first
 * situation that fits, and hands a waiting board to PlayLevel and the home page to ActAtHome. The
 * diary holds the counts that must survive a restart, while the fields of Career last only as long
 * as the process. Each start of the game gets a new CareerAudit, which writes into that same
 * diary.
 */
#include "App/Career/Career.h"
#include "App/Career/CareerAudit.h"
#include "App/Career/PlayMiniGame.h"
#include "App/ResidentMemory.h"
#include "App/Tour/Finger.h"
#include "Board/Level/LevelModel.h"
#include "Common/Progress/AreasCollection.h"
#include "Engine/Base/Heap.h"
#include "Engine/Data/Assets.h"
#include "Engine/Draw/Pictures/PictureLoader.h"
#include "Engine/Draw/Pictures/Pictures.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Teams/MyTeam.h"
#include "Gameplay/Merge/MergeParent.h"
#include "Gameplay/UI/ComposeLevel.h"
#include "Gameplay/Visual/GridView.h"
#include "Meta/Tournament/Parts/TournamentDialog.h"

namespace
{
constexpr double TurnSeconds = 0.5;
// A turn passes at least half a second, so 400 turns without a finished board are 200 seconds or
// more of game time.
constexpr int MostTurnsBetweenBoards = 400, MostLossesInARow = 60;
constexpr int TeamLevel = 20;
constexpr int WinsBetweenMergeVisits = 2, TurnsOfMergeVisit = 60;
constexpr int CoinsToPlayOn = 2000;

// The first of these that can be pressed is pressed: what is offered comes before the ways out.
constexpr std::string_view WelcomeButtons[] = {"GotIt", "ClaimItem", "ClaimPrize", "Claim", "Btn_EnterChampion",
    "PlayMiniGameMenuDialog/Play", "PlayDialog/Play", "Continue", "Result/Ok"};
constexpr std::string_view WaysOut[] = {"QuitPanelDialog/Stay", "FaultDialog/Ok", "NotNow", "Close"};
// These and the power-ups go through OneOf and not PressFirst, so their order gives no priority.
constexpr std::string_view BoosterButtons[] = {"PlayDialog/Rocket", "PlayDialog/Bomb", "PlayDialog/Disco"};
constexpr std::string_view PowerUpButtons[] = {
    "PowerUps/ExplodeCell/Active", "PowerUps/Row/Active", "PowerUps/Column/Active", "PowerUps/Shuffle/Active"};

// What a player looks into between two levels: the buttons that lead there from the home page.
const std::vector<std::string_view> Errands[] = {{"ZestlePass"}, {"HeartsButton", "InventoryPage/GiftRow/Button"},
    {"Map"}, {"LevelTournament"}, {"TeamChest"}, {"TeamsTournament"}, {"Tab_Episodes"}, {"Tab_Ranks"}, {"Tab_Profile"}};
const std::vector<std::string_view> Purchases[] = {
    {"Wallet/Coins/Add", "Buy"}, {"Offer", "Buy"}, {"ZestlePass", "ZestlePassDialog/Buy"}};
}  // namespace

// Members are built in the order of their declaration, so _settings is ready for the diary, and
// the diary for the hand. The hand takes the count of starts beside the seed, so a resumed career
// does not begin with the same pair again.
Career::Career(Tour& tour, CareerSettings settings)
    : _tour(tour), _settings(std::move(settings)), _diary(_settings.Data), _hand(tour, _settings.Seed, _diary.Starts)
{}

void Career::Play()
{
    _isOffline = _settings.HasFlakyNetwork && _diary.Starts > 0 && _hand.OneIn(2);
    // Not kept in the diary, so it is worked out from the days: after 2 days the next night falls
    // at 24 wins.
    _nextNight = (_diary.Days + 1) * WinsOfADay;
    StartGame();
    while (!_isDone)
    {
        if (++_turnsSinceBoard > MostTurnsBetweenBoards) throw std::runtime_error("stuck: no level is reached");
        _tour.Pass(TurnSeconds);
        TakeNotes();
        try
        {
            TakeTurn();
        }
        catch (const std::runtime_error&)
        {
            // The error is dropped only while the dialog is in sight. The next turn then answers
            // the dialog.
            if (!_hand.Sees("ConnectFailDialog")) throw;  // which may come between the finger and anything
        }
        _tour.CheckAndForgetLog();
    }
    CompareWallets();
    _peakMegabytes = std::max(PeakMegabytes(), ResidentMegabytes());
}

std::string Career::Summary() const
{
    return Format("won={0} lost={1} days={2} coins={3} screens={4} rebuilds={5}", _diary.Won, _diary.Lost, _diary.Days,
        _coins, _diary.ScreenCount(), _diary.Rebuilds);
}

std::string Career::Memory() const
{
    return Format("memory: {0} after the first half, {1} at the end, {2:0.0} MB in all at most", _memoryAtHalf,
        _memoryAtEnd, _peakMegabytes);
}

std::string Career::MemoryWith(double own) const
{
    const std::string card = _settings.MakesPictures ? Format(", graphics card {0:0.0}", _painter.Megabytes()) : "";
    return Format("{0:0.00} MB (program code {1:0.0}{2})", own, ResidentMegabytes() - OwnMegabytes(), card);
}

// Pictures are made beside the frames, which pass quicker here than in a window.
void Career::TakeInPictures()
{
    const PictureLoader& loader = *_tour.Get<Pictures>().Packing().Loader;
    // A draw may ask for further pictures, so the loop ends only when the loader is still idle
    // after one.
    do {
        while (loader.IsBusy()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        _tour.Get<Screen>().Draw();
    } while (loader.IsBusy());
}

// Once after each level, without what any one screen has needed: the rest is what the game gathers.
void Career::MeasureAtHome()
{
    const int played = _diary.Won + _diary.Lost;
    // The count of played levels serves as the mark of a visit. It begins at -1, so the first
    // visit is measured even with nothing played, and _ownAtHome is not empty from then on.
    if (std::exchange(_playedAtLastVisit, played) == played) return;
    TakeInPictures();
    // Trimming and returning memory come before the measurement, or assets no longer in use would
    // be counted.
    _tour.Get<Assets>().Trim();
    ReturnFreedMemory();
    _ownAtHome.push_back(OwnMegabytes());
}

std::string Career::UsualMemoryAtHome() const
{
    constexpr size_t MostVisits = 9;
    std::vector<double> latest = _ownAtHome;
    if (latest.size() > MostVisits) latest.erase(latest.begin(), latest.end() - MostVisits);
    std::ranges::sort(latest);
    // Needs at least one visit. Of nine sorted values it takes the fifth; of an even number, the
    // upper of the middle two.
    return MemoryWith(latest[latest.size() / 2]);
}

int Career::Owned(std::string_view id) { return _tour.Get<UserWallet>()[id]; }

std::string Career::Purse()
{
    std::string purse;
    for (const char* id : {"Coin", "Heart", "Gem", "Rocket", "Bomb", "Disco", "ExplodeCellPowerUp", "RowPowerUp",
             "ColumnPowerUp", "ShufflePowerUp", "Key", "Egg", "Cake", "Wheat", "MergeMagnet", "MergeSet"})
        purse += Format("{0}{1}={2}", purse.empty() ? "" : " ", id, Owned(id));
    return purse;
}

void Career::StartGame()
{
    Log::Info("{0}start", Tour::StepMark);
    _tour.Quit();
    std::vector<std::string> options = _settings.GameOptions;
    // A game left at 12:00:05.7 is noted as 12:00:05 and goes on at 12:00:06, so its clock never
    // runs backwards.
    const UtcTime now = _diary.Time() + std::chrono::seconds(1);  // the diary drops the fraction
    options.insert(options.end(), {"--data", _settings.Data.string(), "--now", Clock::ToIso(now)});
    if (_isOffline) options.push_back("--offline");
    // Counted and saved before the game runs, so a start that is killed while loading still
    // counts.
    ++_diary.Starts;
    _diary.Save();
    _tour.Start(options);
    // The audit belongs to the project scope of this run. It copies the diary's prizes when it is
    // made, to compare them with the requests that this run sends.
    _tour.Project().Add<CareerAudit>(_tour.Project(), _diary);
    if (_settings.MakesPictures)
    {
        _tour.Get<Screen>().DrawWith(&_painter);
        _tour.Get<Screen>().DrawsFrames = true;  // what is not drawn is given up after a while
    }
    // Seed 3 with 12 wins and 5 losses gives 3017, so a resumed career does not go back to its
    // first board.
    _tour.Get<LevelSeed>().Value = _settings.Seed * 1000 + _diary.Won + _diary.Lost;
}

void Career::TakeNotes()
{
    // Kept as a copy because Summary is const and Owned is not.
    _coins = Owned(BankId::Coin);
    const int chains = Owned("MergeSet");
    if (std::exchange(_chains, chains) < chains)
        Log::Info("{0}merge chain {1} is complete after {2} wins", Tour::StepMark, chains, _diary.Won);
    for (const std::string& name : _hand.SeenScreens()) _diary.NoteScreen(name);
    _tour.Get<Screen>().Draw();
    // Saved only when the flag changes, not on every turn that shows the dialog. It has to be on
    // disk because the audit asks for it after a later start, and clears it then.
    if (_tour.Get<SceneTree>().First<TournamentDialog>() && !std::exchange(_diary.MayBeGranted, true)) _diary.Save();
}

void Career::TakeTurn()
{
    // Every turn sets the count back to 0, and only the last branch below restores it with one
    // more. AnswerDialog is thus reached on the third turn in a row that found nothing to do.
    const int withoutChoice = std::exchange(_turnsWithoutChoice, 0);
    if (_hand.Press("PurchaseSheet/Confirm")) return;  // the store lies over everything
    if (_hand.Sees("ConnectFailDialog")) return AnswerConnectFail();
    if (_hand.Sees("AdvertSheet")) return;  // it is watched to its end
    if (_hand.IsBoardWaiting()) return PlayLevel();
    // Has to come before the welcome buttons, which would press Play in the same dialog.
    if (_skipsMiniGame && _hand.Press("PlayMiniGameMenuDialog/Skip")) return;
    // Boosters are picked before PlayDialog/Play is pressed, since that leaves the dialog.
    if (_hand.OneIn(4) && _hand.Press(_hand.OneOf(BoosterButtons))) return;
    if (_hand.PressFirst(WelcomeButtons)) return;
    if (_hand.Sees("MiniGameFrame")) _skipsMiniGame = !PlayMiniGame(_hand);
    else if (_hand.Sees("MergeDialog") && (_mergeTurnsLeft > 0 || _hand.Sees("TutorialHighlight"))) MergeOnce();
    else if (_hand.IsAtHome()) ActAtHome();
    else if ((_turnsWithoutChoice = withoutChoice + 1) > 2)
        AnswerDialog();  // its better buttons may be on their way in
}

void Career::AnswerDialog()
{
    constexpr int TurnsUntilBack = 20;
    if (_hand.Sees("TutorialHighlight") && _hand.PressAny("Highlight")) return;  // what it points at
    if (PlayOn()) return;
    if (!_settings.BuysNothing && Owned(BankId::Coin) >= CoinsToPlayOn && _hand.Press("BuyBoosterDialog/Buy")) return;
    if (_hand.PressFirst(WaysOut)) return;
    if (!_hand.CanPress("Btn_Play") && _hand.Press("Tab_Home")) return;
    // The count keeps growing while nothing helps: turns 3 to 19 tap the screen, turn 20 goes
    // back, and so on. Neither is done directly over a Play button when tapping.
    if (_turnsWithoutChoice % TurnsUntilBack == 0) _hand.Do({"back"});
    else if (!_hand.CanPress("Btn_Play")) _hand.Do({"tap", "50%,70%"});  // opens a chest
}

// What can be done without is given up, or it would be asked for without end. Else the network comes back in time.
void Career::AnswerConnectFail()
{
    if (_hand.Press("ConnectFailDialog/Cancel"))
    {
        _tour.Pass(1);
        _hand.PressFirst(WaysOut);
        return;
    }
    // While offline, each answer has one chance in three to bring the network back, so Retry may
    // fail several times first.
    if (_isOffline && _hand.OneIn(3)) SetNetwork(true);
    _hand.Press("ConnectFailDialog/Retry");
}

void Career::SetNetwork(bool isOn)
{
    // Remembered so that StartGame can start the next run in the same state.
    _isOffline = !isOn;
    _hand.Do({"network", isOn ? "on" : "off"});
    if (_settings.HasFlakyNetwork) _hand.Do({"slow-server", _hand.OneIn(2) ? "0" : "2"});
}

// ---- the menu ----

void Career::ActAtHome()
{
    const int won = _diary.Won;
    // Warm-ups, levels and crowns in the wallet must add up to the career's own count of wins. A
    // win that was lost or doubled stops the career here.
    if (const int progress = _tour.Get<CareerAudit>().Progress(); progress != won)
        throw std::runtime_error(Format("the wallet shows {0} wins of {1}", progress, won));
    MeasureAtHome();
    // Taken once, at the first visit with half of the wins: of 25, at 13. MeasureAtHome has to run
    // before it, so that there is a visit to report.
    if (_memoryAtHalf.empty() && won * 2 >= _settings.Wins) _memoryAtHalf = UsualMemoryAtHome();
    // Passing the offline flag as "on" switches to the opposite state. PlayLevel does the same.
    if (_settings.HasFlakyNetwork && _hand.OneIn(8)) SetNetwork(_isOffline);

    const bool isFree = !_hand.Sees("TutorialView");
    const bool wantsTeam = Owned(BankId::Level) >= TeamLevel && !_tour.Get<MyTeam>().HasTeam();
    // The order matters: the end comes first, then the night, which brings hearts back, and Play
    // is left for when nothing else is due.
    if (won >= _settings.Wins)
    {
        _memoryAtEnd = UsualMemoryAtHome();
        _isDone = true;
    }
    else if (isFree && (Owned(BankId::Heart) == 0 || won >= _nextNight)) LetTimePass();
    else if (isFree && wantsTeam && !_isOffline && _hand.OneIn(2)) JoinTeam();
    else if (isFree && won >= _nextErrand) RunErrand();
    else if (Owned(BankId::Level) > 0 && won >= _nextMergeVisit && _hand.Press("Btn_Merge"))
    {
        _nextMergeVisit = won + WinsBetweenMergeVisits;
        _mergeTurnsLeft = TurnsOfMergeVisit;
    }
    else _hand.Press("Btn_Play");
}

// With an even seed the game is ended on some nights. With an odd one it never is, so whatever grows adds up.
void Career::LetTimePass()
{
    // Counted from now and not from the last plan: when hearts run out at 10 wins, the next night
    // comes at 18.
    _nextNight = _diary.Won + WinsOfADay;
    ++_diary.Days;
    if (_settings.Seed % 2 != 0 || _hand.OneIn(2)) _hand.Do({"away", "+1d"});
    else
    {
        // The game is ended before the clock is moved, because its audit writes the game's time
        // into the diary on every frame.
        _tour.Quit();
        _diary.SetTime(_diary.Time() + std::chrono::days(1));
        StartGame();
    }
    _hand.Follow({{"DailyReward"}});
}

void Career::RunErrand()
{
    // Set before the errand is tried, so that one that fails is not repeated at once and the
    // player gets on to the next level. After 12 wins the next errand waits for the 13th.
    _nextErrand = _diary.Won + 1;
    if (_tour.Get<MyTeam>().HasTeam() && _hand.OneIn(4)) Chat();
    else _hand.Follow(!_settings.BuysNothing && _hand.OneIn(4) ? _hand.OneOf(Purchases) : _hand.OneOf(Errands));
}

void Career::JoinTeam()
{
    // A step that fails just ends the attempt. ActAtHome tries again on a later turn, as long as
    // the player has no team.
    if (!_hand.Follow({{"Tab_Team"}})) return;
    _hand.Press("Btn_JoinTeam");
    _hand.Fill("ChangeNameDialog/Field", "Roya");
    if (!_hand.Follow({{"SearchTab"}}) || !_hand.Fill("SearchPage/Field", "Bees")) return;
    if (!_hand.Follow({{"TeamRow[Busy Bees]/View", "TeamInfoPage/Join"}})) return;
    // A name may be asked for only on joining, and then Join has to be pressed again.
    if (_hand.Fill("ChangeNameDialog/Field", "Roya")) _hand.Follow({{"TeamInfoPage/Join"}});
}

void Career::Chat()
{
    if (!_hand.Follow({{"Tab_Team"}})) return;
    // Saved before any help is given, so that the flag is there even if the game is killed right
    // after.
    _diary.MayBeGranted = true;
    _diary.Save();
    _hand.Follow({{"GiftRow/Help"}});
    _hand.Follow({{"Lives/Request"}});
    _hand.Fill("InputBar/Message", Format("Level {0}!", Owned(BankId::Level)));
}

// A lesson may want a merge or an egg, so each is tried in turn. Without one, all twins are merged before an egg is
// laid.
void Career::MergeOnce()
{
    // Every third turn is an egg turn: from 60 the count falls to 59, 58 and then 57, which
    // divides by 3. In a lesson it may fall below zero, where the rule still holds.
    const bool isLesson = _hand.Sees("TutorialHighlight"), triesEgg = --_mergeTurnsLeft % 3 == 0;
    if (isLesson && triesEgg && _hand.PressAny("Highlight")) return;  // what it points at
    if (!(isLesson && triesEgg) && _hand.CanPress("MergeDialog/Close") && _hand.MergeTwins()) return;
    if (!isLesson && TurnToEarlierEggs()) return;
    // The second MergeTwins serves the turns on which the first was passed over.
    if (_hand.Press("AddEgg") || HoldMagnet() || _hand.MergeTwins()) return;
    if (!_hand.Sees("TutorialHighlight")) _hand.PressFirst(WaysOut);
    else if (!_hand.PressAny("Highlight")) _hand.Press("Highlight");
}

// Some may be left on a board when the road comes to the next one.
bool Career::TurnToEarlierEggs()
{
    const auto* board = _tour.Get<SceneTree>().First<MergeParent>();
    if (!board) return false;
    const std::vector<Area>& episodes = _tour.Get<AreasCollection>().AreaList();
    const auto shown = std::ranges::find(episodes, board->EpisodeId(), &Area::Id);
    const auto hasEggs = [this](const Area& episode) { return Owned(episode.MergeItemKey) > 0; };
    // Goes back only if the board shown has no eggs and an earlier one has. With eggs left on the
    // first and the third shown, it takes two turns, one board each. The test for end() must come
    // before *shown is read.
    if (shown == episodes.end() || hasEggs(*shown) || std::none_of(episodes.begin(), shown, hasEggs)) return false;
    return _hand.Press("MergeDialog/Previous");
}

// It takes the place of the egg button for as long as there is some.
bool Career::HoldMagnet()
{
    if (!_hand.CanPress("EggPanel/Magnet")) return false;
    _hand.Do({"hold", "EggPanel/Magnet", "5"});
    return true;
}

// ---- levels ----

void Career::PlayLevel()
{
    const Ref<GridView> board = Finger(_tour).Board();
    // The same board may be entered again after a connection dialog, so only the rebuilds of this
    // visit are added.
    const int rebuildsBefore = board->Rebuilds();
    _tour.MoveSeed = int(_hand.Choose(1'000'000));  // some levels have only a few boards
    while (!board->IsGameEnded() && !_hand.Sees("ConnectFailDialog"))
    {
        _hand.Do({"move"});
        _tour.Get<Screen>().Draw();
        if (_settings.HasFlakyNetwork && _hand.OneIn(60)) SetNetwork(_isOffline);
        if (!board->IsGameEnded() && _hand.OneIn(40)) UsePowerUp();
    }
    _diary.Rebuilds += board->Rebuilds() - rebuildsBefore;
    // Interrupted by the connection dialog: nothing is counted, and a later turn takes up the
    // board again.
    if (!board->IsGameEnded()) return;
    ++_tour.Get<LevelSeed>().Value;
    _turnsSinceBoard = 0;
    _skipsMiniGame = false;

    const bool isWon = board->Owner().In().Get<Core::LevelModel>().Controller.IsWin();
    ++(isWon ? _diary.Won : _diary.Lost);
    _diary.Save();
    // PlayOn takes a loss out of the diary but not out of this row. The 61st loss in a row throws.
    _lossesInARow = isWon ? 0 : _lossesInARow + 1;
    Log::Info("{0}{1} memory={2}", Tour::StepMark, Summary(), MemoryWith(OwnMegabytes()));
    if (isWon && _diary.Won % 10 == 0) Log::Info("{0}purse after {1} wins: {2}", Tour::StepMark, _diary.Won, Purse());
    if (_lossesInARow > MostLossesInARow) throw std::runtime_error("stuck: the hints do not win this level");
}

void Career::UsePowerUp()
{
    const Ref<GridView> board = Finger(_tour).Board();
    if (_hand.Sees("TutorialMessage") || !_hand.Press(_hand.OneOf(PowerUpButtons))) return;
    _tour.Pass(1);
    // Shuffle has a button of its own; the others want a cell, and the one at 4,4 is tapped.
    if (_hand.Sees("PowerUpPanel") && !_hand.Press("PowerUpPanel/Shuffle/Button")) _hand.Do({"tap", "cell:4,4"});
    _tour.Pass(2);
    if (_hand.Sees("PowerUpPanel") || _hand.Sees("BuyBoosterDialog")) _hand.Do({"back"});  // nothing to hit; none left
    // The board must be at rest before PlayLevel makes its next move. An empty text ends the wait.
    _tour.Await([&] { return board->Moving ? "the board does not come to rest" : ""; }, 60);
}

// With more moves: for an advert, or for coins when there are plenty.
bool Career::PlayOn()
{
    const bool paysCoins = Owned(BankId::Coin) >= CoinsToPlayOn && _hand.OneIn(2);
    if (_hand.OneIn(3) || !_hand.Press(paysCoins ? "OutOfMoveDialog/KeepPlaying" : "OutOfMoveDialog/Advert"))
        return false;
    _tour.Pass(1);
    // PlayLevel counted the loss when the moves ran out and will count this board again at its
    // real end. If the shop has opened instead, the loss stands.
    if (!_hand.Sees("ShopDialog")) --_diary.Lost;  // not yet, after all
    return true;
}

// ---- the end ----

void Career::CompareWallets()
{
    constexpr double Patience = 180;  // seconds, for what has been queued without a network
    auto& audit = _tour.Get<CareerAudit>();
    SetNetwork(true);
    _tour.Await(
        [&] {
            // The dialog may come up during the wait as well, so each try answers it first. The
            // wallet is then read afresh, with frames stepped until the answer is in, and the wait
            // ends when no difference is left.
            _hand.Press("ConnectFailDialog/Retry");
            for (const Task<> reading = audit.ReadServerWallet(); reading.IsPending();) _tour.Step();
            return audit.WalletDifferences();
        },
        Patience);
}
