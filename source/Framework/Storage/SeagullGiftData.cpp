#include "Framework/Storage/SeagullGiftData.h"
#include "Engine/Data/Fields.h"
#include "Framework/Utility/AddCapped.h"

void SeagullGiftData::SetLevelIndex(int32_t level)
{
    if (level < UnlockLevel) return;
    _levelTry = level == _levelIndex ? AddCapped(_levelTry, 1) : 0;
    _levelIndex = level;
}

void SeagullGiftData::ResetIndex(bool setBackup)
{
    _backupIndex = setBackup ? _index : 0;
    _index = 0;
}

bool SeagullGiftData::IncrementIndex(int32_t level)
{
    if (level < UnlockLevel) return false;
    if (_levelTry > 0) _backupIndex = 0;
    int32_t next = AddCapped(_backupIndex, 1);
    _index = std::min(next, MaxIndex);
    return next <= MaxIndex;
}

void SeagullGiftData::InitialGift(int32_t level, bool tutorialViewed)
{
    if (level != UnlockLevel || tutorialViewed) return;
    _index = 1;
    _levelTry = 0;
    _levelIndex = -1;
}

void SeagullGiftData::Clear()
{
    State = OnlineObjectState::Pending;
    VersionNo = 0;
    _index = _levelTry = _backupIndex = 0;
    _levelIndex = -1;
}

void SeagullGiftData::Fields(FieldList& f)
{
    StorageObject::Fields(f);
    f("Index", _index)("LevelIndex", _levelIndex)("LevelTry", _levelTry);
}
