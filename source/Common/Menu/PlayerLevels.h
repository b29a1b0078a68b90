#pragma once
#include "Engine/Services/Service.h"
#include <string>

class DynamicTexts;
class IBankApi;
class LevelsData;
class UserWallet;
struct CurrentLevel;
struct IOnlineTime;

// Where the player stands on the road of levels, as the menu and the level both word it. A service.
class PlayerLevels
{
public:
    static constexpr char TutorialReplays[] = "TutorialReplays";  // in the wallet: the warm-ups were asked for again

    bool IsInTutorial() const;  // warm-up levels are left
    bool IsChampion() const;    // past the last level
    int CountWon() const;       // levels, and after the last one also stages
    bool MayPlay() const;       // there is a heart to spend
    bool HasUnlimitedHearts() const;

    // "Warm-up 2", "Level 12" or "Stage 3".
    std::string NextTitle() const;
    std::string WonTitle() const;  // of the level just won, until the play button has celebrated the win
    std::string TitleOf(int level, int tutorialLevel) const;

    void SkipTutorialLevels();  // grants those that are left

private:
    Service<UserWallet> _wallet;
    Service<const LevelsData> _levels;
    Service<const CurrentLevel> _played;  // last or now
    Service<const DynamicTexts> _texts;
    Service<const IOnlineTime> _time;
    Service<IBankApi> _bank;
};
