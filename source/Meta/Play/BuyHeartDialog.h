#pragma once
#include "Common/Dialogs/AnimatedUI.h"
#include "Common/Menu/Doors.h"

class BankDef;
class CoinPurchases;
class FlightTargets;
class GameRewardAnimations;
class Language;
class MyTeam;
class Scrivo;
class ShopOpener;
class UserInventory;
class UserWallet;
struct DoneWalletUpdate;
struct IOnlineTime;

// Fills the hearts up for coins, or leads to free ones: the gifts that wait, or a team to ask.
class BuyHeartDialog : public AnimatedUIAsync<BuyHeartDialog>
{
public:
    void Created() override;
    void Fields(FieldList& f) override;

private:
    struct Refill
    {
        int Hearts = 0, Price = 0;
    };

    Refill CurrentRefill() const;
    void SetUi();
    Task<> Btn_Refill_Clicked();
    Task<> Btn_FreeLive_Clicked();

    Ref<Scrivo> _txtCurrentHearts, _txtPrice, _txtBadge;
    Ref<Button> _btnRefill, _btnFreeLives;
    Ref<SceneObject> _freeLiveBadge, _missing, _full;  // the last two say how the hearts are

    Service<CoinPurchases> _purchases;
    Service<GameRewardAnimations> _rewards;
    Service<FlightTargets> _targets;
    Service<UserWallet> _wallet;
    Service<const BankDef> _bankDef;
    Service<const MyTeam> _team;
    Service<const UserInventory> _inventory;
    Service<const IOnlineTime> _time;
    Service<Language> _language;
    Service<ShopOpener> _shop;
    Service<InventoryDoor> _inventoryDoor;
    Service<JoinTeamDoor> _joinTeamDoor;
    Service<Topic<DoneWalletUpdate>> _walletUpdates;
    bool _isSelling = false;
};
