#pragma once

#include "Common/Menu/Doors.h"
#include "Engine/Interface/Button.h"
#include "Framework/Teams/MyTeam.h"
#include "Meta/Play/BuyHeartDialog.h"

class LoadingPanel;
class ProgressionDataManager;
class Scrivo;
class UserInventory;
class UserWallet;
struct DoneInventoryUpdate;
struct DoneTeamUpdate;
struct DoneWalletUpdate;
struct IOnlineTime;

// The hearts of the home page: lead to a refill, to the hearts that team mates have sent, or to a team.
class HeartsButton : public Component
{
public:
    void Init(UserWallet& wallet, UserInventory& inventory, MyTeam& myTeam, IOnlineTime& onlineTime,
        LoadingPanel& loading, InventoryDoor& inventoryDoor, JoinTeamDoor& joinTeamDoor,
        BuyHeartDialog::Factory& buyHeartFactory, ProgressionDataManager& progression,
        Topic<DoneWalletUpdate>& walletUpdates, Topic<DoneInventoryUpdate>& inventoryUpdates,
        Topic<DoneTeamUpdate>& teamUpdates);
    void Created() override;
    void Fields(FieldList& f) override;

private:
    static constexpr int FullHearts = 5;

    void Refresh();
    Task<> BtnInventoryClicked();

    Ref<Button> _btnInventory;
    Ref<Scrivo> _txtFreeLives;
    Ref<SceneObject> _freeLivesPanel, _heartPlusPanel;

    UserWallet* _wallet = nullptr;
    UserInventory* _inventory = nullptr;
    MyTeam* _myTeam = nullptr;
    IOnlineTime* _onlineTime = nullptr;
    LoadingPanel* _loading = nullptr;
    InventoryDoor* _inventoryDoor = nullptr;
    JoinTeamDoor* _joinTeamDoor = nullptr;
    BuyHeartDialog::Factory* _buyHeartFactory = nullptr;
    ProgressionDataManager* _progression = nullptr;
};
