#include "Framework/Storage/WinStreakData.h"
#include "Engine/Data/Fields.h"
#include "Framework/Utility/AddCapped.h"
#include <utility>

void WinStreakData::ResetIndex(bool setBackup)
{
    _backupIndex = setBackup ? _index : 0;
    _index = 0;
    _levelTry = AddCapped(_levelTry, 1);
}

bool WinStreakData::IncrementIndex()
{
    bool firstTry = std::exchange(_levelTry, 0) <= 1;
    if (firstTry) _index = AddCapped(_backupIndex, 1);
    return firstTry;
}

void WinStreakData::Clear()
{
    State = OnlineObjectState::Pending;
    VersionNo = 0;
    _index = _levelTry = _backupIndex = 0;
}

void WinStreakData::Fields(FieldList& f)
{
    StorageObject::Fields(f);
    f("Index", _index)("LevelTry", _levelTry);
}
