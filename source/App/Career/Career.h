#pragma once
#include "App/Career/CareerDiary.h"
#include "App/Career/CareerHand.h"
#include "App/Career/CareerSettings.h"
#include "App/GraphicsCardModel.h"

// A new player's way through the whole game, by touch alone. Each turn looks at the screen and does the one thing that
// a willing player would do there. Nothing is given to the player: levels are lost, and hearts run out.
class Career
{
public:
    Career(Tour& tour, CareerSettings settings);

    void Play();  // throws when it is stuck, when an error is logged, and when the wallet ends unlike the server's
    std::string Summary() const;
    std::string Memory() const;  // at home, after half of the wins and after all

private:
    static constexpr int WinsOfADay = 8;

    void StartGame();
    void TakeTurn();
    void TakeNotes();
    void AnswerDialog();
    void AnswerConnectFail();
    void SetNetwork(bool isOn);

    void ActAtHome();
    void LetTimePass();
    void RunErrand();
    void JoinTeam();
    void Chat();
    void MergeOnce();
    bool TurnToEarlierEggs();
    bool HoldMagnet();

    void PlayLevel();
    void UsePowerUp();
    bool PlayOn();

    void CompareWallets();
    void TakeInPictures();
    void MeasureAtHome();
    std::string UsualMemoryAtHome() const;  // the median of the latest visits: a single one tells what was played last
    std::string MemoryWith(double own) const;
    int Owned(std::string_view id);
    std::string Purse();

    Tour& _tour;
    CareerSettings _settings;
    CareerDiary _diary;
    CareerHand _hand;
    GraphicsCardModel _painter;

    int _coins = 0, _chains = 0;
    std::vector<double> _ownAtHome;  // MB, one for each visit
    int _playedAtLastVisit = -1;     // levels
    std::string _memoryAtHalf, _memoryAtEnd;
    double _peakMegabytes = 0;
    int _lossesInARow = 0;
    int _turnsSinceBoard = 0, _turnsWithoutChoice = 0;
    int _mergeTurnsLeft = 0;
    int _nextErrand = 0, _nextMergeVisit = 0, _nextNight = 0;  // in wins
    bool _isOffline = false, _isDone = false;
    bool _skipsMiniGame = false;  // it was left unfinished, so it is offered again
};
