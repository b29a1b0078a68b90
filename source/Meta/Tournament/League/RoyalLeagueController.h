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
    void Init(ITournamentApi& tournamentApi, RoyalLeagueTime& tournamentTime, TournamentMarks& marks,
        PlayerLevels& levels, RoyalLeagueDialog::Factory& royalLeagueFactory, Topic<MenuOpened>& menuOpened,
        Topic<DoneUserUpdate>& userUpdates);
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
    ITournamentApi* _tournamentApi = nullptr;
    RoyalLeagueTime* _tournamentTime = nullptr;
    TournamentMarks* _marks = nullptr;
    PlayerLevels* _levels = nullptr;
    RoyalLeagueDialog::Factory* _royalLeagueFactory = nullptr;
};
