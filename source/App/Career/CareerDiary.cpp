#include "App/Career/CareerDiary.h"
#include "App/Options.h"
#include "Engine/Data/Fields.h"

CareerDiary::CareerDiary(const Path& folder)
    : _files(folder, {}), _diaryFile(folder / "career.json"), _clockFile(folder / "clock")
{
    if (const std::optional<Bytes> text = _files.Read(_diaryFile)) FromJson(*this, Json::Parse(*text));
    if (exists(_clockFile)) return;
    _files.Write(_clockFile, "");
    SetTime(ReadDate("2024-05-01T12:00"));
}

void CareerDiary::Save() { _files.Write(_diaryFile, ToJson(*this), Files::Flush::Later); }

UtcTime CareerDiary::Time() const
{
    return std::chrono::floor<std::chrono::seconds>(std::chrono::file_clock::to_sys(last_write_time(_clockFile)));
}

void CareerDiary::SetTime(UtcTime now)
{
    const auto second = std::chrono::floor<std::chrono::seconds>(now);
    if (std::exchange(_time, second) != second) last_write_time(_clockFile, std::chrono::file_clock::from_sys(second));
}

void CareerDiary::Fields(FieldList& f)
{
    f("Won", Won)("Lost", Lost)("Days", Days)("Rebuilds", Rebuilds)("Starts", Starts)("Progress", Progress);
    f("MayBeGranted", MayBeGranted)("Screens", Screens)("Prizes", Prizes);
}
