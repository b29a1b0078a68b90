#pragma once

// Published after the profile or the wallet was read or changed.
struct DoneUserUpdate
{};
struct DoneWalletUpdate
{};
// Asks for the wallet to be shown and saved anew.
struct NeedWalletUpdate
{};
// Asks for everything that was read to be kept on the device.
struct SaveOfflineData
{};
// Ask for the own profile and for the player's team to be read again.
struct NeedUserUpdate
{};
struct NeedTeamUpdate
{};
