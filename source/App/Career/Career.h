#pragma once
#include "App/Career/CareerHand.h"
#include "App/Career/CareerSettings.h"
#include <set>

// A new player's way through the whole game, by touch alone. Each turn looks at the screen and does the one thing that
// a willing player would do there. Nothing is given to the player: levels are lost, and hearts run out.
class Career
{
public:
    Career(Tour& tour, CareerSettings settings) : _tour(tour), _settings(settings), _hand(tour, settings.Seed) {}

    void Play();  // throws when it is stuck, and when the wallet ends unlike the server's
    std::string Summary() const;

private:
    static constexpr int WinsOfADay = 8;

    void TakeTurn();
    void TakeNotes();
    bool IsAtHome();
    void ActAtHome();
    void AnswerDialog();
    void GiveUpOffer();
    void LetTimePass();

    bool IsBoardWaiting();
    void PlayLevel();
    void PlayMiniGame();
    void MergeOnce();
    bool MergeTwins();
    void JoinTeam();
    void GiveNameIfAsked();
    void CompareWallets();

    int Owned(std::string_view id);

    Tour& _tour;
    CareerSettings _settings;
    CareerHand _hand;

    UtcTime _firstDay;
    int _won = 0, _lost = 0, _days = 0, _coins = 0, _rebuilds = 0;
    std::set<std::string> _screens;

    int _lossesInARow = 0;
    int _turnsSinceBoard = 0, _turnsWithoutChoice = 0;
    int _mergeTurnsLeft = 0;
    int _nextMergeVisit = 0, _nextNight = WinsOfADay;  // in wins
    bool _isOffline = false, _isInTeam = false, _isDone = false;
    bool _skipsMiniGame = false;  // it was left unfinished, so it is offered again
};
