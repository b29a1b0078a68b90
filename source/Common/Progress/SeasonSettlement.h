#pragma once
#include "Engine/Base/Object.h"
#include "Engine/Services/Service.h"
#include "Engine/Services/Topic.h"
#include "Framework/Bank/BankItem.h"

class IBankApi;
class IStorageApi;
class UnseenPrizes;
class UserWallet;
class ZestlePassData;
class ZestlePassDef;
class ZestlePassLogic;
struct DoneOnlineObjectLoad;

// Closes the last season that the player entered, once a new one has begun: pays what is owed and starts afresh.
class SeasonSettlement : public Object
{
public:
    struct Payout
    {
        std::vector<BankItem> Bonus;      // for a pass holder's keys beyond the ladder
        std::vector<BankItem> Unclaimed;  // prizes that were reached and left
    };

    SeasonSettlement();

    // Pays and resets without a wait in between, so nothing can be paid twice. Does nothing while the season lasts.
    void Settle();
    Payout TakePayout();  // what was paid and has not been shown to the player yet

    static int BonusCoins(int spareKeys);

private:
    void Grant(const std::vector<BankItem>& items, const char* reason);
    void TakeWhatHasExpired();

    Service<ZestlePassLogic> _logic;
    Service<const ZestlePassDef> _def;
    Service<ZestlePassData> _data;
    Service<const UserWallet> _wallet;
    Service<IBankApi> _bankApi;
    Service<IStorageApi> _storageApi;
    Service<UnseenPrizes> _unseenPrizes;
    Service<Topic<DoneOnlineObjectLoad>> _loaded;
    int64_t _settledSeason = 0;  // its end. When the server refuses, another device has settled it: no second try
};
