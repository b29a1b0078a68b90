#include "Gameplay/UI/Reporting/GameReportSender.h"
#include "Common/Analytics/Reports/ReportRecords.h"
#include "Engine/Base/Clock.h"
#include "Engine/Web/Device.h"
#include "Framework/Users/MyProfile.h"
#include "Framework/Utility/CrashTrack.h"
#include "Framework/Utility/GZip.h"
#include "Gameplay/Reports/GameReport.h"
#include "Gameplay/Visual/GridView.h"
#include <algorithm>

GameReportSender::GameReportSender(Scope& level, int seed)
    : _level(level), _levelData(level.Get<Core::LevelData>()), _clock(level.Get<HistoryClock>()), _seed(seed)
{
    auto& controller = level.Get<Core::GridController>();
    controller.LogicCalculated.Subscribe(Life(), [this](const Core::HistoryStep& move) { Record(move); });
    controller.LogicFault.Subscribe(Life(), [this](const Core::HistoryStep& move) {
        Record(move);
        SendToServer();
    });
    level.Get<GridView>().AnimationFault.Subscribe(Life(), [this](const auto&) { SendToServer(); });
    level.Get<Topic<Core::OnReplayClicked>>().Subscribe(Life(), [this](const auto&) { OnReplay(); });
    TellCrashTrack();
}

// With the marks of the latest moves, this is what it takes to come to the same board again.
void GameReportSender::TellCrashTrack() const
{
    if (auto* crashes = _level.Find<CrashTrack>())
        crashes->Set("Level", Format("{0}, revision {1}, seed {2}", _levelData.Name, _levelData.Revision(), _seed));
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

// While this lives, the tree before a move stands as it stood when the move came in.
class GameReportSender::TurnedBack
{
public:
    explicit TurnedBack(Step& step) : _step(step)
    {
        ExchangeProgress();
        CutWaitingFalls(step.Move.LastChangeTree.get());
    }
    ~TurnedBack()
    {
        for (auto& [fill, falls] : _waiting) fill->Moves.insert(fill->Moves.end(), falls.begin(), falls.end());
        ExchangeProgress();
    }

private:
    void ExchangeProgress()
    {
        size_t next = 0;
        ForEachStatus(_step.Move.LastChangeTree.get(), [&](Core::PlayStatus& status) {
            if (next < _step.Progress.size()) std::swap(status, _step.Progress[next++]);
        });
    }

    // The move has taken back the falls that had not begun. After a large blast there are hundreds, which every hasty
    // touch would add to the report again.
    void CutWaitingFalls(Core::Change* tree)
    {
        if (!tree) return;
        if (auto* fill = Core::As<Core::FillChange>(tree))
        {
            const auto hasBegun = [](const Core::MoveData& fall) { return fall.Status != Core::PlayStatus::NotPlayed; };
            const auto end = std::find_if(fill->Moves.rbegin(), fill->Moves.rend(), hasBegun).base();
            _waiting.emplace_back(fill, std::vector(end, fill->Moves.end()));
            fill->Moves.erase(end, fill->Moves.end());
        }
        for (Core::Change* change : tree->SubChanges()) CutWaitingFalls(change);
    }

    Step& _step;
    std::vector<std::pair<Core::FillChange*, std::vector<Core::MoveData>>> _waiting;
};

void GameReportSender::Step::Fields(FieldList& f)
{
    const TurnedBack turnedBack(*this);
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
    TellCrashTrack();
}

// ---- the report ----

void GameReportSender::SendToServer()
{
    if (!std::exchange(_hasSent, true)) Log::Error("Gameplay Error. Sending logs to server");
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

Path GameReportSender::SaveToFile(const std::string& prefix) const
try
{
    const std::string report = GetReport(false);
    if (report == Failed) return {};
    auto& files = _level.Get<Files>();
    const std::string name = ReportFileName(prefix, _levelData.Name, _level.Get<Clock>().Local());
    const Path file = Files::In(files.Data() / "GameLogs", name);
    files.Write(file, report);
    Log::Info("Log Saved: {0}", file.string());
    return file;
}
catch (const std::exception& error)
{
    Log::Exception(error, "saving a game report");
    return {};
}
