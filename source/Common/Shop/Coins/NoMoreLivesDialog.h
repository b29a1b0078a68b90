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
    void Created() override;
    void Started() override;
    void Fields(FieldList& f) override;

private:
    void SetUi();
    std::vector<std::string> GiftsToTake() const;  // their ids, the newest first
    Task<> Refill();
    Task<> TakeFreeLives();

    Ref<Scrivo> _txtCurrentHearts, _txtPrice, _txtBadge;
    Ref<SceneObject> _offer, _reason, _badge;  // the captions of the free hearts: take them, or why there are none
    Ref<Button> _btnRefill, _btnFreeLives;
    AssetRef<AudioPlayer> _heartsSound;

    Service<CoinPurchases> _purchases;
    Service<ShopOpener> _shop;
    Service<const UserWallet> _wallet;
    Service<const UserInventory> _inventory;
    Service<IInventoryApi> _inventoryApi;
    Service<const Language> _language;
    Service<Topic<DoneWalletUpdate>> _walletUpdates;
    bool _isFilling = false;
};
