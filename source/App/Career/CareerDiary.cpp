/*
 * Keeps a career's counts in career.json and its time as the modification date of a separate file,
 * so both outlast the process. The constructor takes up an earlier diary if there is one, and
 * Fields names what is read and written.
 */
#include "App/Career/CareerDiary.h"
#include "App/Options.h"
#include "Engine/Data/Fields.h"
#include <algorithm>

CareerDiary::CareerDiary(const Path& folder)
    : _files(folder, {}), _diaryFile(folder / "career.json"), _clockFile(folder / "clock")
{
    constexpr size_t RoomForScreens = 2000;
    _screens.reserve(RoomForScreens);  // in one block: what a career notes down lies in the heap that it measures
    if (const std::optional<Bytes> text = _files.Read(_diaryFile)) FromJson(*this, Json::Parse(*text));
    // An existing clock keeps its date; only a new one is set to the first day.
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
    // The audit calls this on every frame, so the file is touched only when the second changes.
    if (std::exchange(_time, second) != second) last_write_time(_clockFile, std::chrono::file_clock::from_sys(second));
}

void CareerDiary::NoteScreen(const std::string& name)
{
    if (_screens.find(' ' + name + ' ') == std::string::npos) _screens += name + ' ';
}

// One name makes " Home ", two spaces, hence one less.
int CareerDiary::ScreenCount() const { return int(std::ranges::count(_screens, ' ')) - 1; }

void CareerDiary::Fields(FieldList& f)
{
    f("Won", Won)("Lost", Lost)("Days", Days)("Rebuilds", Rebuilds)("Starts", Starts)("Progress", Progress);
    f("MayBeGranted", MayBeGranted)("Screens", _screens)("Prizes", Prizes);
}
