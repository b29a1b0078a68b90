#include "App/Career/PlayMiniGame.h"
#include "App/Career/CareerHand.h"

namespace
{
struct MiniGameSkill
{
    const char* Game;  // its main component
    const char* Step;  // of a tour, which takes a distance or a time
    size_t Most;
};
constexpr MiniGameSkill MiniGameSkills[] = {{"FlappyManager", "fly", 30}, {"JumpUpManager", "jump-to", 31},
    {"JumpUpDirectionManager", "hop-to", 60}, {"BakeryManager", "bake", 140}};

void PlayWithSkill(CareerHand& hand)
{
    for (const auto& [game, step, most] : MiniGameSkills)
        if (hand.Sees(game)) hand.Do({step, std::to_string(1 + hand.Choose(most))});
}
}  // namespace

bool PlayMiniGame(CareerHand& hand)
{
    constexpr int Touches = 60;
    hand.Wait(2);
    if (hand.Sees("ConnectFailDialog")) return true;  // a later turn comes back here
    hand.Press("Intro");
    if (!hand.OneIn(4)) PlayWithSkill(hand);
    for (int touch = 0; touch < Touches && !hand.Sees("MiniGameReplayDialog"); ++touch)
    {
        if (hand.Sees("MiniGameTryAgainDialog") || hand.Sees("ConnectFailDialog") || !hand.Sees("MiniGameFrame"))
            return true;
        if (hand.Sees("MiniGameLeaveDialog")) hand.Press("MiniGameLeaveDialog/Stay");  // a stray tap met the exit
        else if (hand.Sees("SwipeHint")) hand.Do({"feed", "all"});
        else if (!hand.Press("Intro")) hand.TapAnywhere();
        hand.Wait(0.5);
    }
    hand.Do({"back"});
    hand.Wait(3);
    if (hand.Sees("MiniGameTryAgainDialog")) return true;
    if (hand.Press("MiniGameFrame/Exit")) hand.Wait(1);
    hand.Press("MiniGameLeaveDialog/Leave");
    hand.Wait(3);
    return false;
}
