#pragma once
#include "Framework/Storage/OnlineStorageObject.h"

// The boosters given at the start of a level after levels won at the first try.
// Levels are numbered on past the last one.
class SeagullGiftData : public StorageObject
{
public:
    static constexpr int UnlockLevel = 31, MaxIndex = 3;

    int32_t Index() const { return _index; }  // step of the gift for the next level; 0 none
    int32_t BackupIndex() const { return _backupIndex; }
    void SetLevelIndex(int32_t level);   // counts a try
    void ResetIndex(bool setBackup);     // may hold the step back while the level is played
    bool IncrementIndex(int32_t level);  // after a win; whether there was a step to go
    void InitialGift(int32_t level, bool tutorialViewed);

    std::string StorageId() const override { return "seagull_gift_data"; }
    void Clear() override;
    void Fields(FieldList& f) override;

private:
    int32_t _index = 0, _levelIndex = -1, _levelTry = 0, _backupIndex = 0;
};
