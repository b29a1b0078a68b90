#pragma once
#include "Common/Dialogs/AnimatedUI.h"

class IBankApi;
class IStoreIntent;
class PlayerPrefsPro;
class UserWallet;
struct IOnlineTime;

// Asks the player to rate the game in its store. A mere closing would store nothing and bring the question back after
// the next win, so its template has no close button, and the back key means "Not now".
class RateUsDialog : public AnimatedUIAsync<RateUsDialog>
{
public:
    static constexpr const char* RatedId = "RateApp";  // in the wallet
    static constexpr const char* PutOffTimeKey = "RateAppTime";
    static constexpr const char* PutOffLevelKey = "RateAppLevel";

    void Started() override;
    void Fields(FieldList& f) override { f.FIELDS(_btnRate, _btnNotNow); }

private:
    Task<> ExecuteRateTask();
    Task<> ExecuteNotNowTask();

    Ref<Button> _btnRate, _btnNotNow;
    Service<IStoreIntent> _store;
    Service<IBankApi> _bank;
    Service<UserWallet> _wallet;
    Service<PlayerPrefsPro> _preferences;
    Service<IOnlineTime> _onlineTime;
};
