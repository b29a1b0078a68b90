#pragma once
#include "App/Game.h"
#include "App/GraphicsCardModel.h"
#include "App/Tour/ScreenState.h"
#include "App/Tour/TextPattern.h"
#include "Engine/Data/FullDisk.h"
#include "Engine/Data/TemporaryFolder.h"
#include "Engine/Draw/SoftPainter.h"
#include "Framework/Bank/UserWallet.h"
#include <map>

struct TourSettings
{
    std::filesystem::path File;
    std::string Language = "en";
    Vector2 Size{720, 1280};
    std::filesystem::path Pictures;                  // empty: the checks run, and nothing is drawn
    std::filesystem::path Failures = "build/tours";  // for the picture of a failure, when there are no others
    double SlowFrameMs = 0;  // above 0: every frame is prepared as for a window, and those that take longer are told
    bool IsOnlineBuild = false;
    double SlowServer = 0;  // seconds that each answer takes at most, also when the tour asks for a quicker server

    std::string Name() const;  // "shop", "shop.online.slow"
};

struct TourResult
{
    bool HasPassed = true;
    std::string Report;  // what went wrong, and what the steps have printed
};

// One walk through the real game, without a window and on a data folder of its own. Steps move the game frame by
// frame and fail by throwing; tests/tours/README.md lists them.
class Tour
{
public:
    static constexpr int FramesPerSecond = 60;
    static constexpr double Patience = 15;                 // seconds of play that a step waits for what it needs
    static constexpr std::string_view StepMark = "---- ";  // begins the lines of the log that name a step

    explicit Tour(TourSettings settings) : _settings(std::move(settings)) {}
    TourResult Run();                                   // the steps of the file
    TourResult Run(const std::function<void()>& walk);  // instead: code that begins with Start and fails by throwing

    // ---- for steps
    void Do(Words step);
    void Start(Words options);    // of ./play; a running game is ended first and leaves its data folder to the next
    void Kill(Words options);     // the same, but the running game cannot save; the next must show the same wallet
    void DoAsFriend(Words step);  // in the game of a second player, on the server of the first
    void Quit() { _player->Game.reset(); }  // the next start is like a first one: it waits for nothing
    Scope& Project() { return _player->Game->Project(); }
    template <class Service> Service& Get() { return Project().Get<Service>(); }
    const std::filesystem::path& DataFolder() const { return _player->Data.Path(); }
    ScreenState Look() { return ScreenState(Project()); }

    void Step(int frames = 1);
    void SlowServer(double seconds);  // until the next start
    void Pass(double seconds) { Step(int(std::lround(seconds * FramesPerSecond))); }
    double SecondsPlayed() const { return double(_frames) / FramesPerSecond; }  // over all restarts
    // Plays on until the function names no obstacle any more. When the time is up, fails with the last one.
    void Await(const std::function<std::string()>& obstacle, double seconds = Patience);
    void Settle();  // until texts and buttons stand still, two seconds at most

    void TakePicture(const std::string& name);  // with the checks
    void SavePicture(const std::string& name);  // without them; nothing unless pictures were asked for
    void Print(const std::string& text) { _result.Report += text; }
    void AllowError(TextPattern pattern) { _allowedErrors.push_back(std::move(pattern)); }
    const std::vector<LogLine>& Logged() const { return _log.Lines; }
    void CheckAndForgetLog();  // throws for a logged error; a long walk would else fill the memory with lines

    std::map<std::string, int64_t> MarkedWallet;  // the amounts at the last "mark"
    int MoveSeed = 0;                             // another one plays other moves on the same board
    std::optional<FullDisk> Disk;                 // while there is one, nothing is written, the log's file neither
    struct Film
    {
        std::string Name;
        int Every, Frames = 0;
    };
    std::optional<Film> Filming;  // while there is one, every so many frames leave a picture

private:
    struct Player
    {
        TemporaryFolder Data;
        std::unique_ptr<Launch> Options;  // whose functions refer to it
        std::unique_ptr<SoftPainter> Painter;
        std::unique_ptr<::Game> Game;
    };
    void EndGame();
    void Open(Words options, UtcTime now);
    void FinishRestart();
    void CheckWallet(const Amounts& seen);
    void Play(const std::vector<TourLine>& lines);
    void ReportFault(const std::string& fault);
    void ReportLoggedErrors();
    void ReportScreen();
    std::filesystem::path DrawInto(const std::filesystem::path& folder, const std::string& name);
    void AttachPainter();
    void StepTimed();

    TourSettings _settings;
    TourResult _result;
    std::string _currentLine;  // with its place, for reports
    LogWatch _log;
    size_t _checkedLogLines = 0;
    int64_t _frames = 0;
    int _framesOfGame = 0;  // of those that are timed, since its start
    std::vector<TextPattern> _allowedErrors;
    GraphicsCardModel _graphicsCard;
    Player _host, _friend;
    Player* _player = &_host;  // who does the steps; the other one's time goes on as well
};
