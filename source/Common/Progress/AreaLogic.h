#pragma once
#include "Common/Progress/Area.h"
#include "Common/Progress/AreasCollection.h"
#include "Engine/Base/Object.h"
#include "Engine/Services/Service.h"
#include "Framework/Events/EventDef.h"

class PlayerPrefsPro;
class UserWallet;

// Where the player stands on the road, derived from the levels won. The road is described like an event: its levels
// are the episodes, their missions the areas, and a mission's Count is the number of won levels that restores the area.
class AreaLogic : public Object
{
public:
    static constexpr const char* EventId = "Episode";

    void Initialize();  // once the wallet has been loaded; the lookups throw before
    void LoadArea();    // finds the current episode anew
    bool Inited() const { return _inited; }

    const EventDef* TasksEventDef() const { return _tasksEventDef; }
    const Area* CurrentArea() const { return _currentArea; }  // the episode, as of the last LoadArea

    int GetCurrentEpisodeIndex() const;  // 0 also when all are finished
    int GetMergeEpisodeIndex() const;    // the same, or the last with a merge board once the road leads beyond them all
    int GetCurrentMissionIndex(std::string_view episodeId) const;  // −1: not reached; the count of its areas: finished

    // It also notes which area the next wins will complete. Asked between a win and the menu's sequence for it, it
    // would hide that the win completed one.
    const EventMissionDef* GetCurrentMission();

    // Just completed, and its sequence not shown yet.
    bool EpisodeCompleted() const;
    bool AreaCompleted() const;
    void SetNetEpisodeLoaded();
    void SetNewAreaLoaded();

private:
    int Level() const;
    const std::vector<EventLevelDef>& Episodes() const;
    bool IsShown(const char* shownKey) const;  // at the player's level
    void ForgetIfAhead(const char* shownKey);

    Service<const AreasCollection> _areasCollection;
    Service<const EpisodeDef> _episodeDef;
    Service<const UserWallet> _userWallet;
    Service<PlayerPrefsPro> _preferences;

    bool _inited = false;
    const EventDef* _tasksEventDef = nullptr;
    const Area* _currentArea = nullptr;
    int _newAreaLevel = -1;  // the level that completes the area which GetCurrentMission found last
};
