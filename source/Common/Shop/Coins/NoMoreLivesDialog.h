#pragma once
#include "Common/Dialogs/AnimatedUI.h"

class AudioPlayer;
class CoinPurchases;
class IInventoryApi;
class Language;
class Scrivo;
class ShopOpener;
class UserInventory;
class UserWallet;
struct DoneWalletUpdate;

// The hearts have run out: fill them up for coins, or take those that other players have sent.
class NoMoreLivesDialog : public AnimatedUIAsync<NoMoreLivesDialog>
{
public:
    void Init(CoinPurchases& purchases, ShopOpener& shop, const UserWallet& wallet, const UserInventory& inventory,
        IInventoryApi& inventoryApi, const Language& language, Topic<DoneWalletUpdate>& walletUpdates);
    void Started() override;
    void Fields(FieldList& f) override;

private:
    void SetUi();
    std::vector<std::string> GiftsToTake() const;  // their ids, the newest first
    Task<> Refill();
    Task<> TakeFreeLives();

    Ref<Scrivo> _txtCurrentHearts, _txtPrice, _txtBadge;
    Ref<SceneObject> _badge;
    Ref<Button> _btnRefill, _btnFreeLives;
    std::shared_ptr<const AudioPlayer> _heartsSound;

    CoinPurchases* _purchases = nullptr;
    ShopOpener* _shop = nullptr;
    const UserWallet* _wallet = nullptr;
    const UserInventory* _inventory = nullptr;
    IInventoryApi* _inventoryApi = nullptr;
    const Language* _language = nullptr;
};
