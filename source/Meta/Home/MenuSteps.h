#pragma once
#include "Engine/Tasks/Task.h"

#include <functional>
#include <vector>

class SceneObject;
class Scope;

// What the features do when the menu opens. Each step decides for itself whether it has anything to show, and ends
// when that is over; MainMenuSequencer decides the order.
struct MenuSteps
{
    using Action = std::function<void()>;
    using Sequence = std::function<Task<>()>;
    using Offer = std::function<Task<bool>()>;  // true when it has shown something

    std::function<bool()> IsPlayerBusy;  // with a dialog, a tutorial or another page: nothing may be offered there

    Action SetLocalNotifications;
    Sequence ShowWelcomeBack;

    Sequence PlayAreaCompleted, PlayEpisodeCompleted, PlayChampionUnlocked;

    Action PreparePrize;
    Sequence FlyRewards;

    Offer OpenChest, PlayMadnessPrize;
    Sequence PlayChangePanel;
    Action SetMadnessPanel;
    Offer GiftPowerUp;

    Action PlayIdle, SetAnimEnd;
    Sequence PlayLevelUp;

    Sequence AwaitLoginEvents;  // a tutorial and a dialog are about them
    std::vector<Offer> Tutorials;

    Offer OpenDailyReward, OpenLevelTournament, OpenLevelTournamentReward, OpenInTeamTournament, OpenTeamsTournament;
    Offer OpenZestlePassReward, AskForRating;
};

// The steps of the menu's services and of the components on its pages.
MenuSteps FindMenuSteps(Scope& menu, SceneObject& pages);
