/*
 * Plays a tour in the real game, frame by frame. Run first checks that each line of the file names
 * a known step, then carries the lines out in order. A step that throws ends the walk, and the
 * report then tells the fault, what can be pressed and where the picture is. Start and Kill both
 * end the running game and build the next one through Open. Project and Get refer to the game of
 * _player, which is the host except while DoAsFriend runs or after it has failed.
 */
#include "App/Tour/Tour.h"
#include "App/Options.h"
#include "App/TimedStep.h"
#include "App/Tour/PictureChecks.h"
#include "App/Tour/TourSteps.h"
#include "Common/Scenes/ILoadingPanel.h"
#include "Engine/Base/CommandLine.h"
#include "Engine/Draw/Text.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Network/NetworkSettings.h"
#include "Gameplay/UI/ComposeLevel.h"
#include "Meta/Boot/SplashController.h"
#include "Server/Hosting/InProcessServer.h"

namespace
{
constexpr int FramesBetweenLooks = 4;
constexpr float NotchShare = 1.0f / 32;  // of the screen's height: without a notch, the safe area would check little
constexpr const char* FirstDay = "2024-05-01T12:00Z";  // a Wednesday

// How far all texts and buttons are from the origin, together: a number that changes while any of them moves or fades.
float MotionSum(const ScreenState& screen)
{
    float sum = 0;
    // The factor makes a change of 0.01 in Opacity weigh 1, which is the limit below which Settle
    // sees no motion.
    for (const Screen::Item& item : screen.Items())
        if (dynamic_cast<const Text*>(item.Of)) sum += item.Place({50, 50}).Length() + item.Opacity * 100;
    for (const SceneObject* control : screen.Controls()) sum += screen.PlaceOf(*control).Centre().Length();
    return sum;
}
}  // namespace

std::string TourSettings::Name() const
{
    return File.stem().string() + (IsOnlineBuild ? ".online" : "") + (SlowServer > 0 ? ".slow" : "");
}

TourResult Tour::Run()
{
    return Run([this] { Play(ReadTourFile(_settings.File)); });
}

TourResult Tour::Run(const std::function<void()>& walk)
{
    try
    {
        walk();
    }
    catch (const std::exception& error)
    {
        // Goes first, because no picture of the failure could be written while it exists.
        Disk.reset();
        ReportLoggedErrors();  // often the cause
        ReportFault(error.what());
        if (_player->Game) ReportScreen();
    }
    // Both games end before the last look at the log, so errors logged during their end still
    // count. The friend goes first, as its game uses the host's server.
    _currentLine = _settings.File.string() + ": while the game ends";
    _friend.Game.reset();
    _host.Game.reset();
    Disk.reset();
    ReportLoggedErrors();
    return _result;
}

void Tour::Play(const std::vector<TourLine>& lines)
{
    for (const TourLine& line : lines)  // a slip of the pen is told before anything is played
    {
        _currentLine = line.Place + ": " + line.Text;
        FindTourStep(line.Words);
    }
    for (const TourLine& line : lines)
    {
        _currentLine = line.Place + ": " + line.Text;
        Log::Info("{0}{1}", StepMark, _currentLine);
        // A file may leave out its "start"; the same default start follows a Quit.
        if (!_player->Game && line.Words[0] != "start") Start({});
        Do(line.Words);
        ReportLoggedErrors();
    }
}

void Tour::Do(Words step) { FindTourStep(step).Run(*this, step.subspan(1)); }

void Tour::DoAsFriend(Words step)
{
    if (!_host.Game) throw std::runtime_error("the first player starts first");
    _player = &_friend;
    if (!_friend.Game && step[0] != "start") throw std::runtime_error("the friend has not started");
    Do(step);
    _player = &_host;  // not after a failure, whose picture shows the friend's screen
}

void Tour::Start(Words words)
{
    const bool isRestart = bool(_player->Game);
    // Read before EndGame destroys the clock. The friend starts at the host's time, and a restart
    // goes on from where the game was. Without a host's game, as at first or after its Quit, the
    // time is FirstDay.
    const UtcTime now = _host.Game ? _host.Game->Project().Get<Clock>().Utc() : ReadDate(FirstDay);
    EndGame();
    Open(words, now);
    if (isRestart) FinishRestart();
}

void Tour::EndGame()
{
    if (_player == &_host) _friend.Game.reset();  // its server goes
    _player->Game.reset();
}

// Between two frames everything that the player has seen is on the disk.
void Tour::Kill(Words words)
{
    const UtcTime now = Get<Clock>().Utc();
    const Amounts seen = Get<UserWallet>().Wallet();
    const bool isExact = Get<NetworkSettings>().OfflineFirst;  // online the server may yet hear of what was under way
    const TemporaryFolder left;
    const auto everything = std::filesystem::copy_options::recursive;
    // The copy is made while the game still runs. Whatever the game writes as it ends is then
    // deleted with the folder's contents, and the copy takes their place.
    copy(DataFolder(), left.Path(), everything);
    EndGame();
    for (const auto& entry : std::filesystem::directory_iterator(DataFolder())) remove_all(entry.path());
    copy(left.Path(), DataFolder(), everything);

    Open(words, now);
    if (isExact && !seen.empty()) CheckWallet(seen);
    FinishRestart();
}

// Compares the wallet as it was read at the start, before any prize or server can change it.
void Tour::CheckWallet(const Amounts& seen)
{
    const UserWallet& wallet = Get<UserWallet>();
    // Waits for the wallet to be filled, as an empty one at this point may only mean that it is
    // not read yet.
    Await([&] { return wallet.Wallet().empty() ? "the wallet was not kept" : ""; });
    Amounts kept = wallet.Wallet();
    kept.insert_or_assign(BankId::Heart, seen.Or(BankId::Heart, 0));  // some may have grown back
    if (kept != seen) throw std::runtime_error("the wallet was " + seen.ToString() + " and is now " + kept.ToString());
}

void Tour::Open(Words words, UtcTime now)
{
    const bool isFriend = _player == &_friend;
    _player->Options = std::make_unique<Launch>();
    Launch& launch = *_player->Options;
    CommandLine options;
    // The options refer to this Launch, so the values set below are defaults that the words of the
    // step can replace in Read.
    AddOptions(options, launch);
    launch.Headless = true;
    launch.Language = _settings.Language;
    launch.Size = _settings.Size;
    launch.Notch = std::round(_settings.Size.Y * NotchShare);
    launch.Data = DataFolder();
    launch.Now = now;
    launch.Zone = TimeZone{};
    launch.IsOnlineBuild = _settings.IsOnlineBuild;
    if (isFriend)
    {
        launch.SharedServer = _host.Game->Project().Find<Server::InProcessServer>();
        launch.Server = _host.Options->Server;
    }
    options.Read({words.begin(), words.end()});
    const bool isMadeUp = !launch.Wallet.empty() || !launch.Account.empty();
    if (isMadeUp && !is_empty(DataFolder()))
        throw std::runtime_error("--wallet and --account are for the first start only");

    _player->Game = std::make_unique<Game>(launch);
    _framesOfGame = 0;
    // Zero falls back to the SlowServer of the settings and so ends what a step asked of an
    // earlier game. The friend shares the host's server and leaves its pace alone.
    if (!isFriend) SlowServer(0);
    if (!Project().Find<LevelSeed>()) Project().Add<LevelSeed>().Value = 1;
    Get<Screen>().DrawsFrames = _settings.SlowFrameMs > 0;
    if (!_settings.Pictures.empty()) AttachPainter();
    if (_settings.SlowFrameMs > 0) Get<Screen>().DrawWith(&_graphicsCard);
    Step();
}

void Tour::FinishRestart()
{
    constexpr double LongestLoading = 60;  // seconds, with a slow server
    // The splash being gone marks the end of loading. Only then is the server's wallet waited for.
    Await([this] { return Get<SceneTree>().First<SplashController>() ? "the game is still loading" : ""; },
        LongestLoading);
    _player->Game->WaitForServerWallet();
}

void Tour::SlowServer(double seconds)
{
    if (auto* server = Project().Find<Server::InProcessServer>())
        server->MostPollsToAnswer = int(std::max(seconds, _settings.SlowServer) * FramesPerSecond);
}

// ---- time ----

void Tour::Step(int frames)
{
    _frames += frames;
    while (frames-- > 0)
    {
        if (_settings.SlowFrameMs > 0) StepTimed();
        else _player->Game->Step(1.0 / FramesPerSecond);
        // The other player's game gets the same frames, but only the acting player's are timed.
        const Player& other = _player == &_host ? _friend : _host;
        if (other.Game) other.Game->Step(1.0 / FramesPerSecond);
        // The count is tested before it grows and named after: with Every at 10, the pictures are
        // 0001, 0011, 0021.
        if (Filming && Filming->Frames++ % Filming->Every == 0)
            SavePicture(Format("{0}-{1:0000}", Filming->Name, Filming->Frames));
    }
}

void Tour::StepTimed()
{
    // A start with options shows its first screen at once, where a player still sees the splash.
    constexpr int FramesToOpen = 20;
    // The count begins anew in Open, whose own Step is the first of these frames.
    const bool isOpening = ++_framesOfGame <= FramesToOpen;
    const double taken = TimedStep(*_player->Game);
    if (taken <= _settings.SlowFrameMs) return;
    const auto* cover = Project().Find<ILoadingPanel>();
    const bool isLoading = isOpening || Get<SceneTree>().First<SplashController>() || (cover && cover->IsActive());
    Print(Format("    {0:0.0} ms{1} in {2}\n", taken, isLoading ? " while loading" : "", _currentLine));
}

void Tour::Await(const std::function<std::string()>& obstacle, double seconds)
{
    // Looks before it steps, so a condition that already holds costs no frame. With the usual 15
    // seconds, the last look comes after 900 frames and its obstacle becomes the error.
    for (int frames = 0;; frames += FramesBetweenLooks)
    {
        const std::string why = obstacle();
        if (why.empty()) return;
        if (frames >= seconds * FramesPerSecond) throw std::runtime_error(why);
        Step(FramesBetweenLooks);
    }
}

void Tour::Settle()
{
    constexpr int MostLooks = 10;
    constexpr double Between = 0.2;  // seconds
    float before = MotionSum(Look());
    for (int look = 0; look < MostLooks; ++look)
    {
        Pass(Between);
        const float now = MotionSum(Look());
        // Compares with the look before and stores the new sum in one go. If things still move
        // after the tenth look, the method returns without an error.
        if (std::abs(now - std::exchange(before, now)) < 1) return;
    }
}

// ---- pictures ----

void Tour::TakePicture(const std::string& name)
{
    // Faults are reported and not thrown, so the picture is still saved and the walk goes on.
    for (const std::string& fault : CheckPicture(Look(), Get<Screen>().SafeArea())) ReportFault(fault);
    SavePicture(name);
}

void Tour::SavePicture(const std::string& name)
{
    if (!_settings.Pictures.empty()) DrawInto(_settings.Pictures, name);
}

void Tour::AttachPainter()
{
    auto& screen = Get<Screen>();
    _player->Painter = std::make_unique<SoftPainter>(int(screen.Size().X), int(screen.Size().Y));
    screen.DrawWith(_player->Painter.get());
    Get<::Pictures>().Packing().IsExact = true;
}

std::filesystem::path Tour::DrawInto(const std::filesystem::path& folder, const std::string& name)
{
    auto& screen = Get<Screen>();
    // Without a folder for pictures, Open has attached no painter, so the picture of a failure
    // attaches one here.
    if (_settings.Pictures.empty()) AttachPainter();
    const auto cameras = Get<SceneTree>().Root().AllInChildren<Camera>();
    if (std::ranges::any_of(cameras, [](const Camera* camera) { return bool(camera->Into()); }))
        screen.Draw();  // what such a camera draws is seen a frame later
    screen.Draw();
    std::filesystem::create_directories(folder);
    const auto file = folder / Format("{0}-{1}.{2}.png", _settings.Name(), name, _settings.Language);
    _player->Painter->Pixels().SavePng(file);
    return file;
}

// ---- reports ----

void Tour::ReportFault(const std::string& fault)
{
    _result.HasPassed = false;
    // Emptying the line prints it once only; further faults of the same step are listed beneath
    // it.
    if (!_currentLine.empty()) Print(std::exchange(_currentLine, "") + "\n");
    Print("    " + fault + "\n");
}

void Tour::ReportLoggedErrors()
{
    constexpr size_t MostReported = 5;
    // The position is kept between calls, so a line is judged once. Errors beyond the fifth of a
    // call are passed over in silence, but the tour has failed by then.
    for (size_t reported = 0; _checkedLogLines < _log.Lines.size(); ++_checkedLogLines)
    {
        const LogLine line = _log.Lines[_checkedLogLines];
        auto matches = [&](const TextPattern& pattern) { return pattern.Matches(line.Text); };
        if (line.Level != LogLevel::Error || std::ranges::any_of(_allowedErrors, matches)) continue;
        if (reported++ < MostReported) ReportFault("logged error: " + line.Text);
    }
}

void Tour::CheckAndForgetLog()
{
    ReportLoggedErrors();
    // Any earlier fault ends the walk here too, such as one from a picture.
    if (!_result.HasPassed) throw std::runtime_error("the walk ends here");
    _log.Lines.clear();
    // Must go back together with the lines, or the next ones would count as checked.
    _checkedLogLines = 0;
}

void Tour::ReportScreen()
{
    const ScreenState screen = Look();
    std::vector<std::string> names;
    for (const SceneObject* control : screen.Controls())
        if (screen.AimAt(*control).Obstacle.empty()) names.push_back(screen.NameOf(*control));
    Print("    can be pressed: " + (names.empty() ? "nothing" : Joined(names, ", ")) + "\n");
    const auto& folder = _settings.Pictures.empty() ? _settings.Failures : _settings.Pictures;
    Print("    picture: " + DrawInto(folder, "failed").string() + "\n");
}
