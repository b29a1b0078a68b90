#pragma once
#include "Engine/Tasks/Task.h"

#include <string>

class Scope;

inline constexpr char GuestPlayerKey[] = "GuestPlayer";  // a preference: the player began without the server

// The whole start of the player's data: runs the one-time updates, reads every storage object, makes a guest of a
// player who has never reached the server, and sets the queued requests going. It answers false when the game cannot
// begin for want of the server or of room on the disk, and may then be called again. OnlineObjectLoading::Progress
// tells how far it is.
Task<bool> LoadPlayerData(Scope& project);

// Wipes the player off this device, before a switch of accounts and after a reset: all preferences, the queued
// requests, the cache and the data in memory. The next LoadPlayerData takes everything from the server, also in a later
// run: that of the linked account, when its custom id is given.
void ForgetPlayerData(Scope& project, const std::string& customId = {});

// While it is set, a start forgets the device's data and takes the server's. Set it only when nothing is queued.
void SetPlayerDataInDoubt(Scope& project, bool isInDoubt);
