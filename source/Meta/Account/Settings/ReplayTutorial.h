#pragma once
class IBankApi;
class LevelsData;
class PlayerPrefsPro;
class UserWallet;

// Puts the warm-up levels before the next level again. Nothing happens while some are still to be played.
void ReplayTutorial(const UserWallet& wallet, const LevelsData& levels, PlayerPrefsPro& preferences, IBankApi& bank);
