#include "App/Monkey/Monkey.h"
#include "App/Career/CareerAudit.h"
#include "App/Tour/Finger.h"
#include "Board/Level/LevelModel.h"
#include "Common/Controls/KeyNavigation.h"
#include "Common/Menu/Widgets/WalletCounter.h"
#include "Engine/Interface/Keyboard.h"
#include "Engine/Interface/Pointer.h"
#include "Engine/Services/AppEvents.h"
#include "Engine/Services/Topic.h"
#include "Engine/Web/Web.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Network/IConnection.h"
#include "Framework/Network/NetworkSettings.h"
#include "Gameplay/UI/ComposeLevel.h"
#include "Gameplay/Visual/GridView.h"
#include "Meta/Boot/SplashController.h"
#include "Server/Hosting/InProcessServer.h"

namespace
{
constexpr double SecondsBetweenCheckUps = 300;
constexpr size_t ActionsOfAMood = 80;  // on average
constexpr int FramesBetweenActions[] = {1, 2, 3, 6, 10, 15, 20, 30, 30, 45, 60, 90};
constexpr Vector2 FourWays[] = {{-1, 0}, {1, 0}, {0, -1}, {0, 1}};

constexpr const char* TimeJumps[] = {
    "+59s", "+10m", "+31m", "+3h", "+11h", "+1d", "+1d", "+2d5h", "+7d", "+33d", "-45s", "-2h", "-1d", "-9d"};

constexpr const char* OddTexts[] = {"Roya", "Bees", "a", "   ", "رویا ۱۲۳ abc", "لا\u200cلاً\u202e", "0", "-1",
    "99999999999999999999", "{0} # {1", "<b><color=red>x</b", "'\"; -- %s \\", "😀🐝", "one\ntwo", "\xff\xc3",
    "WWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWW"};

constexpr std::string_view WaysOnward[] = {"GotIt", "ClaimItem", "ClaimPrize", "Claim", "PlayMiniGameMenuDialog/Play",
    "PlayDialog/Play", "Continue", "Btn_Play", "Tab_Home", "QuitPanelDialog/Stay", "MiniGameLeaveDialog/Stay", "NotNow",
    "Close"};
constexpr std::string_view WaysHome[] = {"GotIt", "Btn_EnterChampion", "QuitPanelDialog/Quit",
    "MiniGameLeaveDialog/Leave", "MiniGameFrame/Exit", "PlayMiniGameMenuDialog/Skip", "NotNow", "Close", "Continue",
    "Claim"};

struct ServerWallet
{
    Amounts Wallet;
    void Fields(FieldList& f) { f("Wallet", Wallet); }
};

// The rows of a list are one kind, and so is a button whenever its dialog is shown.
std::string KindOf(const SceneObject& control)
{
    std::string kind;
    for (const SceneObject* object = &control; object; object = object->Parent()) kind += object->Name + "<";
    return kind;
}
}  // namespace

void Monkey::Play(double seconds)
{
    const double begin = _tour.SecondsPlayed();
    for (; _seconds < seconds; _seconds = _tour.SecondsPlayed() - begin)
    {
        const double until = std::min(begin + seconds, _tour.SecondsPlayed() + SecondsBetweenCheckUps);
        while (_tour.SecondsPlayed() < until)
        {
            Act();
            _tour.Step(_hand.OneOf(FramesBetweenActions));
            for (const std::string& name : _hand.SeenScreens()) _screens.insert(name);
            CheckAmounts();
        }
        CheckUp();
    }
    Log::Info("{0}met {1}", Tour::StepMark, Joined(std::vector(_screens.begin(), _screens.end())));
}

std::string Monkey::Summary() const
{
    return Format("seconds={0:0} actions={1} restarts={2} screens={3} buttons={4}", _seconds, _actions, _restarts,
        _screens.size(), _presses.size());
}

void Monkey::Act()
{
    struct Action
    {
        size_t Share;  // of a thousand
        void (Monkey::*Do)();
    };
    static constexpr Action Actions[] = {{406, &Monkey::PressOnce}, {110, &Monkey::PressTwice},
        {110, &Monkey::PressTwo}, {30, &Monkey::PressAndGoBack}, {15, &Monkey::HoldWhileGoingBack},
        {70, &Monkey::TapBlindly}, {70, &Monkey::Swipe}, {40, &Monkey::GoBack}, {25, &Monkey::UseKeys},
        {50, &Monkey::PlayBoard}, {20, &Monkey::EndLevel}, {10, &Monkey::JumpInTime}, {6, &Monkey::LookAway},
        {12, &Monkey::SwitchNetwork}, {20, &Monkey::LoseAnswer}, {6, &Monkey::Restart}};

    ++_actions;
    if (_tour.Get<Keyboard>().Focused() && !_hand.OneIn(3)) return Type();
    if (_hand.OneIn(ActionsOfAMood)) _isEager = _hand.OneIn(3);
    if (_isEager && _hand.OneIn(4) && _hand.IsBoardWaiting()) return EndLevel();
    if (!_hand.OneIn(10) && _hand.CanPress("MiniGameFrame/Exit")) return PlayMiniGame();
    if (!_hand.OneIn(3) && !_tour.Get<Web>().IsUnplugged && _hand.CanPress("ConnectFailDialog/Retry"))
        return TryAgain();
    _tour.Get<LevelSeed>().Value = _actions;  // of the next board
    size_t lot = _hand.Choose(1000);
    for (const Action& action : Actions)
    {
        if (lot < action.Share) return (this->*action.Do)();
        lot -= action.Share;
    }
}

// ---- fingers and keys ----

// What was seldom pressed is preferred, which leads away from the tabs and the close buttons into the depths.
std::optional<Monkey::Target> Monkey::ChooseTarget()
{
    const ScreenState screen = _tour.Look();
    if (_isEager && !_hand.OneIn(5) && screen.Find("MiniGameFrame").empty())
        for (std::string_view name : WaysOnward)
            if (const ScreenState::Aim aim = screen.AimAt(name); aim.Obstacle.empty())
                return Target{std::string(name), aim.Pixel};

    std::vector<std::pair<size_t, const SceneObject*>> controls;
    for (const SceneObject* control : screen.Controls())
    {
        const auto known = _presses.find(KindOf(*control));
        controls.emplace_back(_hand.Choose(size_t(100 * (known == _presses.end() ? 1 : known->second + 1))), control);
    }
    std::ranges::stable_sort(controls, {}, [](const auto& one) { return one.first; });
    for (const auto& [rank, control] : controls)
    {
        if (!screen.UncoveredPixelOf(*control)) continue;
        const ScreenState::Aim aim = screen.AimAt(*control);
        if (!aim.Obstacle.empty()) continue;
        ++_presses[KindOf(*control)];
        return Target{screen.NameOf(*control), aim.Pixel};
    }
    return {};
}

void Monkey::Tap(const Target& target)
{
    Log::Info("{0}press {1}", Tour::StepMark, target.Name);
    _tour.Get<Pointer>().Press(target.Pixel);
    _tour.Get<Pointer>().Release();
}

Vector2 Monkey::AnyPixel()
{
    return _tour.Get<Screen>().Size() * Vector2{float(_hand.Choose(101)), float(_hand.Choose(101))} / 100;
}

void Monkey::PressOnce()
{
    const std::optional<Target> target = ChooseTarget();
    if (!target) return TapBlindly();
    Tap(*target);
    _tour.Step(2);
}

void Monkey::PressTwice()
{
    const std::optional<Target> target = ChooseTarget();
    if (!target) return;
    Tap(*target);
    _tour.Step(_hand.OneIn(2) ? 0 : int(_hand.Choose(20)));
    Tap(*target);
    _tour.Step(4);
}

// The second one is aimed at before the first has done anything.
void Monkey::PressTwo()
{
    for (const std::optional<Target>& target : {ChooseTarget(), ChooseTarget()})
        if (target) Tap(*target);
    _tour.Step(4);
}

// The key comes in the frame of the press, in that of the click, or in the next one.
void Monkey::PressAndGoBack()
{
    const std::optional<Target> target = ChooseTarget();
    if (_hand.OneIn(3)) GoBack();
    if (target) Tap(*target);
    _tour.Step(int(_hand.Choose(3)));
    GoBack();
    _tour.Step(2);
}

void Monkey::HoldWhileGoingBack()
{
    const Target target = ChooseTarget().value_or(Target{"nothing", AnyPixel()});
    Log::Info("{0}hold {1}", Tour::StepMark, target.Name);
    Finger(_tour).Down(target.Pixel);
    GoBack();
    _tour.Step(_hand.OneOf(FramesBetweenActions));
    Finger(_tour).Up();
}

void Monkey::TapBlindly()
{
    const Vector2 pixel = AnyPixel();
    Tap({Format("at {0:0},{1:0}", pixel.X, pixel.Y), pixel});
    _tour.Step(2);
}

// Across the screen, or as far as from one cell to the next.
void Monkey::Swipe()
{
    const Vector2 from = AnyPixel();
    const Vector2 to = _hand.OneIn(2) ? AnyPixel() : from + _hand.OneOf(FourWays) * (_tour.Get<Screen>().Size().X / 9);
    Log::Info("{0}drag {1:0},{2:0} {3:0},{4:0}", Tour::StepMark, from.X, from.Y, to.X, to.Y);
    Finger(_tour).Drag(from, to, _hand.OneIn(2) ? 0.03 : 0.2);
}

void Monkey::GoBack()
{
    Log::Info("{0}back", Tour::StepMark);
    _tour.Get<Pointer>().PressBack();
}

void Monkey::UseKeys()
{
    Log::Info("{0}arrow keys, then submit", Tour::StepMark);
    auto& keys = _tour.Get<KeyNavigation>();
    for (size_t left = 1 + _hand.Choose(4); left > 0; --left, _tour.Step())
    {
        keys.Hold(_hand.OneOf(FourWays));
        keys.Hold({});
    }
    keys.Submit();
    if (_hand.OneIn(2)) keys.Submit();
}

void Monkey::Type()
{
    auto& keyboard = _tour.Get<Keyboard>();
    const size_t text = _hand.Choose(std::size(OddTexts));
    Log::Info("{0}type text {1}", Tour::StepMark, text);
    for (size_t left = _hand.OneIn(2) ? 40 : 1; left > 0; --left) keyboard.Erase();
    keyboard.Type(OddTexts[text]);
    if (_hand.OneIn(2)) keyboard.Submit();
}

// ---- boards ----

// Whether there is a board that can be played, once it has come to rest. The steps of a tour may count on it: when it
// takes no move then, it is dead.
bool Monkey::AwaitFreeBoard()
{
    auto isFree = [&] {
        return _hand.IsBoardWaiting() && !_hand.Sees("PowerUpPanel") &&
               _tour.Look().CoverAt(_tour.Get<Screen>().Size() / 2).empty();
    };
    if (!isFree()) return false;
    _tour.Pass(1);  // for what the last press may yet open
    const Ref<GridView> board = _tour.Get<SceneTree>().First<GridView>();
    _tour.Await([&] { return isFree() && board && board->Moving ? "the board does not come to rest" : ""; }, 60);
    return isFree();
}

// In the online build a lesson or a booster may have to wait until the server can be reached again.
void Monkey::DoOnBoard(std::initializer_list<std::string> step)
{
    try
    {
        _hand.Do(step);
    }
    catch (const std::runtime_error&)
    {
        if (!_hand.Sees("ConnectFailDialog")) throw;
    }
}

void Monkey::PlayBoard()
{
    if (_hand.Sees("MergeDialog") && _hand.MergeTwins()) return;
    if (AwaitFreeBoard()) DoOnBoard({"move"});
    else PressOnce();
}

// Of a mini-game's few buttons the exit would soon be chosen.
void Monkey::PlayMiniGame()
{
    if (_hand.OneIn(3)) Swipe();
    else if (_hand.OneIn(2) || !_hand.PressAny("Exit")) _hand.TapAnywhere();
}

void Monkey::EndLevel()
{
    if (!AwaitFreeBoard()) return PlayBoard();
    GridView& board = Finger(_tour).Board();
    Scope& level = board.Owner().In();
    if (!level.Get<Core::LevelData>().BonusLevel && !_hand.OneIn(3))
        return DoOnBoard({"win", _hand.OneIn(2) ? "0" : "3"});
    Log::Info("{0}one move is left", Tour::StepMark);
    level.Get<Core::LevelModel>().Controller.AddAdditionalMove(1 - board.GetRemainingMove());
    DoOnBoard({"move"});
}

// ---- the world around the game ----

void Monkey::JumpInTime() { _hand.Do({_hand.OneIn(2) ? "clock" : "away", _hand.OneOf(TimeJumps)}); }

void Monkey::LookAway()
{
    Log::Info("{0}another window has the focus", Tour::StepMark);
    Finger(_tour).Down(AnyPixel());
    _tour.Get<Pointer>().LoseFocus();
    _tour.Get<Topic<FocusChanged>>().Publish({false});
    _tour.Step(_hand.OneOf(FramesBetweenActions) * 2);
    _tour.Get<Topic<FocusChanged>>().Publish({true});
}

void Monkey::SwitchNetwork()
{
    constexpr const char* SecondsToAnswer[] = {"0", "0.5", "4"};
    _hand.Do({"slow-server", _hand.OneOf(SecondsToAnswer)});
    if (_tour.Get<Web>().IsUnplugged) _hand.Do({"network", "on"});
    else if (_hand.OneIn(3)) _hand.Do({"network", "off"});
}

void Monkey::LoseAnswer()
{
    using enum Server::InProcessServer::Failure;
    auto& server = _tour.Get<Server::InProcessServer>();
    if (server.Calls.empty()) return;
    std::set<std::string> names;  // each as likely, since most calls are the wallet's
    for (const auto& call : server.Calls) names.insert(call.Name);
    const std::string request = *std::next(names.begin(), ptrdiff_t(_hand.Choose(names.size())));
    const bool isCarriedOut = !_hand.OneIn(3);
    Log::Info("{0}{1} loses its next {2}", Tour::StepMark, request, isCarriedOut ? "answer" : "request");
    server.FailNext(request, isCarriedOut ? AnswerLost : NoAnswer);
}

// With a network every call gets through in the end, also when the server has done already what it asks for.
void Monkey::TryAgain()
{
    constexpr int MostTries = 10;
    for (int tries = 0; _hand.Press("ConnectFailDialog/Retry"); ++tries)
    {
        if (tries == MostTries) throw std::runtime_error("trying again leads nowhere");
        _hand.Wait(1);
        _tour.Await([&] { return _hand.Sees("ConnectingDialog") ? "a call never ends" : ""; }, 60);
        _hand.Wait(1);
    }
}

void Monkey::Restart()
{
    ++_restarts;
    if (_hand.OneIn(2)) CompareWallets();  // the start replaces the device's wallet, and would hide a difference
    const char* restart = _hand.OneIn(2) ? "restart" : "kill";
    const bool isLoading = _tour.Get<SceneTree>().First<SplashController>();  // an account, which needs the network
    if (!_tour.Get<NetworkSettings>().OfflineFirst) _hand.Do({restart, "--online-build"});
    else if (_hand.OneIn(4) && !isLoading) _hand.Do({restart, "--offline"});
    else _hand.Do({restart});
}

// ---- checks ----

void Monkey::CheckAmounts()
{
    const bool isExact = _tour.Get<NetworkSettings>().OfflineFirst;  // online it holds guesses until the server answers
    std::string changes;
    for (const auto& [id, amount] : _tour.Get<UserWallet>().Wallet())
    {
        if (amount < 0 && isExact) throw std::runtime_error(Format("the wallet has {0}={1}", id, amount));
        const int64_t change = amount - std::exchange(_wallet[id], amount);
        if (change != 0) changes += Format(" {0}{1}{2}", id, change > 0 ? "+" : "", change);
    }
    if (!changes.empty()) Log::Info("{0}wallet{1}", Tour::StepMark, changes);
}

void Monkey::CompareWallets()
{
    constexpr double Patience = 180;  // seconds, for what has been queued without a network
    _hand.Do({"network", "on"});
    _tour.Await([&] { return WalletDifferences(); }, Patience);
}

std::string Monkey::WalletDifferences()
{
    _hand.Press("ConnectFailDialog/Retry");
    const auto& connection = _tour.Get<IConnection>();
    if (!connection.IsOnline()) return "the game does not come online again";
    const std::string answer = _tour.Get<Server::InProcessServer>().CallAs(connection.GetUserId(), "wallet_get");
    const Amounts server = FromJson<ServerWallet>(std::string_view(answer)).Wallet;
    return CareerAudit::DifferencesOf(_tour.Get<UserWallet>().Wallet(), server);
}

void Monkey::CheckUp()
{
    _hand.Do({"network", "on"});
    FindWayHome();
    if (_tour.Project().Loop().TimeScale() != 1)
        throw std::runtime_error("time runs at another speed on the home page");
    CompareWallets();
    _tour.Await([&] { return HeldBackCounter(); }, Tour::Patience);
}

// What flew to a counter has landed, or was cut off. It must not leave the counter behind the wallet.
std::string Monkey::HeldBackCounter()
{
    for (const WalletCounter* counter : _tour.Get<SceneTree>().Root().AllInChildren<WalletCounter>())
        if (counter->IsHeldBack()) return counter->Owner().Name + " does not follow the wallet";
    return {};
}

void Monkey::FindWayHome()
{
    constexpr int MostSteps = 400, StepsAtRest = 3;
    for (int steps = 0, atHome = 0; atHome < StepsAtRest; ++steps, _tour.Pass(0.5))
    {
        if (steps == MostSteps) throw std::runtime_error("a dead screen: there is no way to the home page");
        atHome = _hand.IsAtHome() ? atHome + 1 : 0;
        if (atHome == 0) StepTowardsHome();
    }
}

// Lessons and prizes have no way out but through them, so some steps are left to chance.
void Monkey::StepTowardsHome()
{
    if (_hand.Press("ConnectFailDialog/Retry")) return;
    if (AwaitFreeBoard()) return EndLevel();
    if (_hand.IsBoardWaiting() && _hand.Sees("TutorialMessage")) return DoOnBoard({"lessons"});
    if (!_hand.OneIn(4) && _hand.PressFirst(WaysHome)) return;
    if (_hand.OneIn(2) && !_hand.CanPress("Btn_Play") && _hand.Press("Tab_Home")) return;
    if (_hand.CanPress("Btn_Play") && !_hand.OneIn(10)) return;            // the menu is still showing something
    if (_tour.Get<Keyboard>().Focused() && _hand.OneIn(3)) return Type();  // some names must be given
    if (_hand.OneIn(3)) GoBack();
    else if (_hand.OneIn(2) || !_hand.Sees("MergeDialog") || !_hand.MergeTwins()) PressOnce();
}
