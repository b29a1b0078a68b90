#pragma once
#include "Common/Menu/SettingKeys.h"
#include "Meta/Tutorial/MenuTutorial.h"

class LevelsData;
class LevelTournamentDef;
class LoadingPanel;
class PlayerPrefsPro;

// A tutorial that is due at one level, and is marked as seen in the device's preferences. When the level passes before
// it was shown, it never is.
class DeviceTutorial : public MenuTutorial
{
protected:
    explicit DeviceTutorial(const char* mark) : _mark(mark) {}
    virtual bool IsDue() const = 0;
    bool HasMark(const char* mark) const;

    bool CheckTutorial() final { return !HasMark(_mark) && IsDue(); }
    void MarkAsSeen() override;

private:
    Service<PlayerPrefsPro> _preferences;
    const char* _mark;
};

// The home page's play button, after the first warm-up.
class PlayButton_TLogic : public DeviceTutorial
{
public:
    static constexpr const char* Mark = "PlayButtonTutorial";
    PlayButton_TLogic() : DeviceTutorial(Mark) {}

private:
    bool IsDue() const override;
};

// The play dialog's own button, right after that.
class PlayButton2_TLogic : public DeviceTutorial
{
public:
    PlayButton2_TLogic() : DeviceTutorial("PlayButton2Tutorial") {}

private:
    bool IsDue() const override;
    Task<> WaitBeforeShow() override;
};

class Chest_TLogic : public DeviceTutorial
{
public:
    Chest_TLogic() : DeviceTutorial("ChestTutorial") {}

private:
    bool IsDue() const override;
    Task<> WaitBeforeShow() override;

    Service<LoadingPanel> _loading;
};

class DailyRewardTLogic : public DeviceTutorial
{
public:
    DailyRewardTLogic() : DeviceTutorial("DailyTutorial") {}

private:
    bool IsDue() const override;
};

class Tournament_TLogic : public DeviceTutorial
{
public:
    Tournament_TLogic() : DeviceTutorial("TournamentTutorial") {}

private:
    bool IsDue() const override;

    Service<const LevelTournamentDef> _tournamentDef;
};

class Team_TLogic : public DeviceTutorial
{
public:
    Team_TLogic() : DeviceTutorial(LessonKey::Team) {}

private:
    static constexpr int TeamsUnlockLevel = 20;
    bool IsDue() const override { return Level() == TeamsUnlockLevel; }
};

class Madness_TLogic : public DeviceTutorial
{
public:
    Madness_TLogic() : DeviceTutorial("MadnessTutorial") {}

private:
    bool IsDue() const override;
};

class SeabirdGift_TLogic : public DeviceTutorial
{
public:
    SeabirdGift_TLogic() : DeviceTutorial(LessonKey::SeabirdGift) {}

private:
    bool IsDue() const override;
};

class Champion_TLogic : public DeviceTutorial
{
public:
    Champion_TLogic() : DeviceTutorial("RoyalLeague_Tutorial") {}

private:
    bool IsDue() const override;

    Service<const LevelsData> _levelsData;
};
