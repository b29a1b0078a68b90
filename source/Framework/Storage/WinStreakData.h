#pragma once
#include "Framework/Storage/OnlineStorageObject.h"

class WinStreakData : public StorageObject
{
public:
    int32_t Index() const { return _index; }
    void ResetIndex(bool setBackup);  // counts a try; may hold the streak back while the level is played
    bool IncrementIndex();            // after a win; whether it came at the first try

    std::string StorageId() const override { return "win_streak_data"; }
    void Clear() override;
    void Fields(FieldList& f) override;

private:
    int32_t _index = 0, _levelTry = 0, _backupIndex = 0;
};
