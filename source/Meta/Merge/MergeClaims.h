#pragma once
#include <string>

#include "Engine/Services/Service.h"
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

    // The prize of an item that has been merged. False, and nothing is paid, when it does not wait.
    bool ClaimItemPrize(const std::string& episodeId, const std::string& itemId);

    int CountWaitingPrizes(const Area& episode) const;        // of those that won levels unlock
    const MergePrize* TakeEpisodePrize(const Area& episode);  // the next that waits, for the caller to give; or none

    void CatchUpMergeSets();  // the profile's count of completed chains; it never goes down

private:
    Service<MergeGridData> _record;
    Service<const AreasCollection> _areas;
    Service<const MergePrizes> _prizes;
    Service<const UserWallet> _wallet;
    Service<IBankApi> _bank;
    Service<IStorageApi> _storage;
    Service<PlayerPrefsPro> _preferences;
    Service<Topic<MergeEggUnlocked>> _eggUnlocked;
    Service<Topic<MergePrizeClaimed>> _prizeClaimed;
};
