#pragma once
#include "Common/Menu/Door.h"
#include "Framework/Teams/TeamData.h"
#include "Framework/Users/UserHeader.h"

// The dialogs that rooms beside or below their owner open. The doors live in the project's scope.
using PlayDoor = Door<class PlayDialog>;
using ProfileDoor = Door<class ProfileDialog, UserProfile>;
using TeamInfoDoor = Door<class TeamInfoPage, TeamData>;
using InventoryDoor = Door<class InventoryPage>;
using JoinTeamDoor = Door<class JoinTeamDialog>;
using PlayMiniGameDoor = Door<class PlayMiniGameDialog, std::string>;  // for an episode's id
