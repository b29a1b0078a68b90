#pragma once
#include "Engine/Base/Clock.h"
#include "Engine/Data/Files.h"
#include <map>

class FieldList;

// What a career has done so far. It lies in the data folder, so that a career that was killed can go on and can tell
// whether the game has forgotten something.
class CareerDiary
{
public:
    explicit CareerDiary(const Path& folder);
    void Save();

    // The career's time is the date of the file "clock", which ./tools/serve --clock follows.
    UtcTime Time() const;
    void SetTime(UtcTime now);

    int Won = 0, Lost = 0, Days = 0, Rebuilds = 0;
    int Starts = 0;             // of the game
    int Progress = 0;           // the wins that the wallet has shown
    bool MayBeGranted = false;  // for a tournament or for helping: of such prizes the server knows first
    std::map<std::string, std::string> Prizes;  // since the last level began: each payload, with its request's id

    void NoteScreen(const std::string& name);
    int ScreenCount() const;

    void Fields(FieldList& f);

private:
    std::string _screens = " ";  // each name between two spaces
    Files _files;
    Path _diaryFile, _clockFile;
    std::chrono::sys_seconds _time;
};
