#pragma once

#include "Common/Dialogs/AnimatedUI.h"
#include "Common/Menu/Doors.h"

class BankDef;
class CoinPurchases;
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
    void Init(CoinPurchases& purchases, UserWallet& wallet, const BankDef& bankDef, const MyTeam& team,
        const UserInventory& inventory, const IOnlineTime& time, Language& language, ShopOpener& shop,
        InventoryDoor& inventoryDoor, JoinTeamDoor& joinTeamDoor, Topic<DoneWalletUpdate>& walletUpdates);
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

    CoinPurchases* _purchases = nullptr;
    UserWallet* _wallet = nullptr;
    const BankDef* _bankDef = nullptr;
    const MyTeam* _team = nullptr;
    const UserInventory* _inventory = nullptr;
    const IOnlineTime* _time = nullptr;
    Language* _language = nullptr;
    ShopOpener* _shop = nullptr;
    InventoryDoor* _inventoryDoor = nullptr;
    JoinTeamDoor* _joinTeamDoor = nullptr;
};
