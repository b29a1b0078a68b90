#pragma once
class IBankApi;
class UserWallet;

// Star cups count for one level tournament only. Takes away all but so many.
void ResetStarCups(IBankApi& bank, const UserWallet& wallet, int kept);
