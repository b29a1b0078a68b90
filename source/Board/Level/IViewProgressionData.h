#pragma once
#include "Board/Level/GoalTracker.h"

enum class LevelCompletionState : uint8_t { Won, Lost, Left };

// What the board's view tells whoever keeps the record of a level. The model tells its part itself.
class IViewProgressionData
{
public:
    std::string LevelName;  // of the level that is played, as its file is named

    virtual ~IViewProgressionData() = default;
    virtual void SendHistory(int /*seed*/, const std::string& /*levelName*/, const std::string& /*levelUniqueId*/,
        int /*revision*/, int /*moveNumber*/)
    {}
    virtual void OnLevelEnded(
        LevelCompletionState, int /*unusedMoves*/, const std::vector<Core::PieceMadeCount>& /*remainingGoals*/)
    {}

    virtual int PieceMadeCount(const std::string& /*name*/) const { return 0; }  // in this level, also boosters

    // By the name of the kind. They answer whether an event collects it.
    virtual bool OnPieceDestroyed(const std::string& /*piece*/, int /*count*/) { return false; }
    virtual bool OnBoosterCreated(const std::string& /*booster*/, int /*count*/) { return false; }
};
