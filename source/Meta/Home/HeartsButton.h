#pragma once
#include "Common/Menu/Doors.h"
#include "Engine/Interface/Button.h"
#include "Framework/Teams/MyTeam.h"
#include "Meta/Play/BuyHeartDialog.h"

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
    void Created() override;
    void Fields(FieldList& f) override;

private:
    static constexpr int FullHearts = 5;

    void Refresh();
    Task<> BtnInventoryClicked();

    Ref<Button> _btnInventory;
    Ref<Scrivo> _txtFreeLives;
    Ref<SceneObject> _freeLivesPanel, _heartPlusPanel;

    Service<UserWallet> _wallet;
    Service<UserInventory> _inventory;
    Service<MyTeam> _myTeam;
    Service<IOnlineTime> _onlineTime;
    Service<InventoryDoor> _inventoryDoor;
    Service<JoinTeamDoor> _joinTeamDoor;
    Service<BuyHeartDialog::Factory> _buyHeartFactory;
    Service<ProgressionDataManager> _progression;
    Service<Topic<DoneWalletUpdate>> _walletUpdates;
    Service<Topic<DoneInventoryUpdate>> _inventoryUpdates;
    Service<Topic<DoneTeamUpdate>> _teamUpdates;
};
