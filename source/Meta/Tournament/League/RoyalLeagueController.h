#pragma once
#include "Meta/Tournament/League/RoyalLeagueDialog.h"

class ITournamentApi;
class PlayerLevels;
class RoyalLeagueTime;
struct DoneUserUpdate;
struct MenuOpened;

// The widget of the league in which those compete who have won every level. When new levels take a player out of it,
// the mini panel still offers the league that they have not claimed.
class RoyalLeagueController : public Component
{
public:
    void Created() override;
    void Fields(FieldList& f) override;

private:
    void OnMenuSceneLoaded();
    bool HasUnclaimedLeague() const;
    int64_t GetTournamentEndTime() const;
    void ShowPanels(bool offersMiniPanel);
    void SetItemUI();
    Task<> LoadData();
    Task<> BtnTournamentClicked();

    Ref<Button> _btnTournament, _btnMiniPanel;
    Ref<SceneObject> _rankPanel;
    Ref<Scrivo> _txtRank;
    Ref<TournamentTimer> _timer;
    Service<ITournamentApi> _tournamentApi;
    Service<RoyalLeagueTime> _tournamentTime;
    Service<TournamentMarks> _marks;
    Service<PlayerLevels> _levels;
    Service<RoyalLeagueDialog::Factory> _royalLeagueFactory;
    Service<Topic<MenuOpened>> _menuOpened;
    Service<Topic<DoneUserUpdate>> _userUpdates;
};
