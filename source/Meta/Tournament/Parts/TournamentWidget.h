#pragma once
#include "Common/Menu/DialogFlows.h"
#include "Common/Menu/Widgets/FeatureLock.h"

class TournamentMarks;
class TournamentTimer;
struct AppResumed;
struct DoneUserUpdate;
struct MenuOpened;
struct MenuState;

// A tournament's button on the home page: hidden, locked, counting down or finished. Its object also has a FeatureLock
// and a Button.
class TournamentWidget : public Component
{
public:
    // A step of the menu's sequence: the page of a tournament that has ended, at the first opening of the menu only.
    Task<bool> AutoOpenDialog();

    void Created() override;
    void Fields(FieldList& f) override;

protected:
    virtual void OnPlayerReturned() { SetItemUI(); }  // from a level or the background, perhaps days later
    virtual void SetItemUI() = 0;
    virtual bool KnowsPlayer() const { return true; }  // else the next opening of the menu is the first
    virtual bool CanShowDialog() const = 0;
    virtual Task<> OpenByItself() = 0;  // ends when the page has gone
    virtual Task<> OpenByTap() = 0;     // of an unlocked widget

    bool ShowLock(FeatureLock::Levels levels);  // true when the tournament is open to the player
    void StayClosed() { _firstSeen = true; }    // a tournament that ends in the middle of a session waits for a tap

    Ref<TournamentTimer> Timer;
    Service<TournamentMarks> Marks;
    Service<MenuState> State;
    Service<LoadingPanel> Loading;
    Service<Topic<MenuOpened>> _menuOpened;
    Service<Topic<DoneUserUpdate>> _userUpdates;
    Service<Topic<AppResumed>> _resumed;

private:
    bool _firstSeen = false;
};
