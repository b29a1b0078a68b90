#pragma once
#include "Engine/Base/Object.h"
#include "Engine/Data/Fields.h"
#include "Engine/Services/Service.h"
#include "Engine/Tasks/Task.h"
#include "Framework/Bank/BankItem.h"

class GameRewardAnimations;
class IBankApi;
class UserWallet;
struct IOnlineTime;

struct WelcomeBackDef
{
    int Duration = 0;  // seconds away that earn the prizes
    std::vector<BankItem> Prizes;
    std::string Chest;

    void Fields(auto& f) { f("Duration", Duration)("Prizes", Prizes)("Chest", Chest); }
};

// Greets a player who has been away for long with a chest. A service of the menu; it looks once in a run.
class WelcomeBackController : public Object
{
public:
    Task<> ShowPrizes();

private:
    Service<const WelcomeBackDef> _def;
    Service<const UserWallet> _wallet;
    Service<IBankApi> _bank;
    Service<const IOnlineTime> _onlineTime;
    Service<GameRewardAnimations> _rewards;
    bool _started = false;
};
