#include "Gameplay/UI/Reporting/GameReportSender.h"
#include "Common/Analytics/Reports/ProgressionDataManager.h"
#include "Engine/Base/Clock.h"
#include "Engine/Web/Device.h"
#include "Framework/Users/MyProfile.h"
#include "Framework/Utility/GZip.h"
#include "Gameplay/UI/Reporting/GameReport.h"
#include "Gameplay/Visual/GridView.h"
#include <algorithm>

GameReportSender::GameReportSender(Scope& level, int seed)
    : _level(level), _levelData(level.Get<Core::LevelData>()), _clock(level.Get<HistoryClock>()), _seed(seed)
{
    auto& controller = level.Get<Core::GridController>();
    controller.LogicCalculated.Subscribe(Life(), [this](const Core::HistoryStep& move) { Record(move); });
    controller.LogicFault.Subscribe(Life(), [this](const Core::HistoryStep& move) {
        Record(move);
        SendToServer(true);
    });
    level.Get<GridView>().AnimationFault.Subscribe(Life(), [this](const auto&) { SendToServer(false); });
    level.Get<Topic<Core::OnReplayClicked>>().Subscribe(Life(), [this](const auto&) { OnReplay(); });
}

// ---- the history ----

// Every change of a tree and every move of its fills, in a fixed order.
static void ForEachStatus(Core::Change* tree, auto&& visit)
{
    if (!tree) return;
    visit(tree->Status);
    if (auto* fill = Core::As<Core::FillChange>(tree))
        for (Core::MoveData& move : fill->Moves) visit(move.Status);
    for (Core::Change* change : tree->SubChanges()) ForEachStatus(change, visit);
}

void GameReportSender::Step::Fields(FieldList& f)
{
    // While it is written, the tree stands as it stood then.
    struct TurnedBack
    {
        Step& Of;
        void Exchange()
        {
            size_t next = 0;
            ForEachStatus(Of.Move.LastChangeTree.get(), [&](Core::PlayStatus& status) {
                if (next < Of.Progress.size()) std::swap(status, Of.Progress[next++]);
            });
        }
        explicit TurnedBack(Step& of) : Of(of) { Exchange(); }
        ~TurnedBack() { Exchange(); }
    } turnedBack(*this);

    f("From", Move.From)("To", Move.To)("PowerUpType", Move.PowerUp)("LastChangeTree", Move.LastChangeTree.get());
    f("FinalGrid", Json())("TimeDelay", TimeDelay);  // a board for each move would make reports far larger
}

void GameReportSender::Record(const Core::HistoryStep& move)
{
    const double now = _level.Loop().Time(), last = std::exchange(_clock.LastCreatedHistoryInTime, now);
    if (_hasSent) return;
    Step& step = _history.emplace_back(Step{move, last > 0 ? float(now - last) : 0, {}});
    ForEachStatus(move.LastChangeTree.get(), [&](Core::PlayStatus status) { step.Progress.push_back(status); });
}

void GameReportSender::OnReplay()
{
    _history.clear();
    _hasSent = false;
    _seed = _level.Get<Core::LogicRandom>().Seed;  // the new board has its own
}

// ---- the report ----

void GameReportSender::SendToServer(bool logicFault)
{
    if (std::exchange(_hasSent, true)) return;
    Log::Error("Gameplay Error. Sending logs to server");

    std::string report = GetReport(logicFault);
    Save(report, "");
    if (report != Failed) _level.Get<ProgressionDataManager>().SendReport(std::move(report)).Forget();
}

std::string GameReportSender::GetReport(bool logicFault) const
try
{
    const auto& device = _level.Get<Device>();
    const auto& current = _level.Get<CurrentLevel>();
    const UserProfile* profile = _level.Get<MyProfile>().Profile();
    return GameReport::Serialize(GameReport{.AppIdentifier = device.Package(),
        .AppVersion = device.Version(),
        .ReportId = NewGuid(),
        .UserId = profile ? profile->Id : "",
        .GameCommit = _level.Get<GameCommit>().Commit(),
        .Seed = _seed,
        .LevelUniqueId = _levelData.UniqueId(),
        .Revision = _levelData.Revision(),
        .IsLogicFault = logicFault,
        .CompressedHistory = GZip::Zip(GameReport::Serialize(_history)),
        .Boosters = current.Boosters,
        .SeabirdBoosters = current.SeabirdBoosters});
}
catch (const std::exception& error)
{
    Log::Exception(error, "making a game report");
    return Failed;
}

static std::string ReportFileName(const std::string& prefix, const std::string& level, LocalTime now)
{
    const auto day = std::chrono::floor<std::chrono::days>(now);
    const std::chrono::year_month_day date(day);
    const std::chrono::hh_mm_ss time(now - day);
    return Format("{0}log-{1}-{2}{3}{4}{5}{6}{7}.log", prefix, Path(level).filename().string(), int(date.year()),
        unsigned(date.month()), unsigned(date.day()), time.hours().count(), time.minutes().count(),
        time.seconds().count());
}

// Nobody clears the folder on a player's device.
static void KeepNewestReports(Files& files, const Path& folder)
{
    constexpr size_t MostReports = 20;
    std::vector<FileInfo> reports = files.List(folder);
    std::ranges::sort(reports, std::greater(), &FileInfo::Changed);
    for (size_t i = MostReports; i < reports.size(); ++i) files.Delete(reports[i].Place);
}

Path GameReportSender::Save(const std::string& report, const std::string& prefix) const
try
{
    if (report == Failed) return {};
    auto& files = _level.Get<Files>();
    const Path folder = files.Data() / "GameLogs";
    const Path file = Files::In(folder, ReportFileName(prefix, _levelData.Name, _level.Get<Clock>().Local()));
    files.Write(file, report);
    KeepNewestReports(files, folder);
    Log::Info("Log Saved: {0}", file.string());
    return file;
}
catch (const std::exception& error)
{
    Log::Exception(error, "saving a game report");
    return {};
}
