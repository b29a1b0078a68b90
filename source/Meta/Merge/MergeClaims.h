#pragma once
#include <string>

#include "Engine/Services/Topic.h"

class AreasCollection;
class IBankApi;
class IStorageApi;
class MergeGridData;
class MergePrizes;
class PlayerPrefsPro;
class UserWallet;
struct Area;
struct MergeEggUnlocked;
struct MergePrize;
struct MergePrizeClaimed;

// What the merge boards owe the player. A claim is recorded and stored in one step, before anything is shown of it, so
// that leaving at any moment neither loses a prize nor offers it again. A service of the menu.
class MergeClaims : public Object
{
public:
    static constexpr const char* FirstClaimKey = "MergeClaimTutorial";  // a preference

    MergeClaims(MergeGridData& record, const AreasCollection& areas, const MergePrizes& prizes,
        const UserWallet& wallet, IBankApi& bank, IStorageApi& storage, PlayerPrefsPro& preferences,
        Topic<MergeEggUnlocked>& eggUnlocked, Topic<MergePrizeClaimed>& prizeClaimed);

    // The prize of an item that has been merged. False, and nothing is paid, when it does not wait.
    bool ClaimItemPrize(const std::string& episodeId, const std::string& itemId);

    int CountWaitingPrizes(const Area& episode) const;        // of those that won levels unlock
    const MergePrize* TakeEpisodePrize(const Area& episode);  // the next that waits, for the caller to give; or none

    void CatchUpMergeSets();  // the profile's count of completed chains; it never goes down

private:
    MergeGridData& _record;
    const AreasCollection& _areas;
    const MergePrizes& _prizes;
    const UserWallet& _wallet;
    IBankApi& _bank;
    IStorageApi& _storage;
    PlayerPrefsPro& _preferences;
    Topic<MergeEggUnlocked>& _eggUnlocked;
    Topic<MergePrizeClaimed>& _prizeClaimed;
};
