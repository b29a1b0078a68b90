#pragma once
#include "App/Career/CareerHand.h"
#include <set>

// Abuses the game of a tour: presses whatever can be pressed, too early and too often, and meddles with clock, network
// and power switch. The same seed does the same, and the log names every action.
class Monkey
{
public:
    Monkey(Tour& tour, int seed) : _tour(tour), _hand(tour, seed, 0) {}

    // Throws for a dead screen, a negative amount, and a wallet unlike the server's. It ends on the home page.
    void Play(double seconds);
    std::string Summary() const;

private:
    struct Target
    {
        std::string Name;
        Vector2 Pixel;
    };

    void Act();
    void PressOnce();
    void PressTwice();
    void PressTwo();
    void PressAndGoBack();
    void HoldWhileGoingBack();
    void TapBlindly();
    void Swipe();
    void GoBack();
    void UseKeys();
    void Type();
    void PlayBoard();
    void PlayMiniGame();
    void EndLevel();
    void JumpInTime();
    void LookAway();
    void SwitchNetwork();
    void LoseAnswer();
    void TryAgain();
    void Restart();

    void CheckAmounts();
    void CompareWallets();
    std::string WalletDifferences();
    std::string HeldBackCounter();  // empty when there is none
    void CheckUp();
    void FindWayHome();
    void StepTowardsHome();

    std::optional<Target> ChooseTarget();
    void Tap(const Target& target);  // without waiting for the game
    Vector2 AnyPixel();
    bool AwaitFreeBoard();
    void DoOnBoard(std::initializer_list<std::string> step);

    Tour& _tour;
    CareerHand _hand;
    std::map<std::string, int> _presses;     // of each kind of control
    std::map<std::string, int64_t> _wallet;  // as last seen
    bool _isEager = false;                   // for a while it mostly presses on towards the next level, and ends that
    std::set<std::string> _screens;
    int _actions = 0, _restarts = 0;
    double _seconds = 0;
};
