#pragma once
#include "Common/Dialogs/AnimatedUI.h"
#include "Engine/Base/Ref.h"
#include "Engine/Services/Topic.h"
#include "Engine/Tasks/Task.h"

class BaseBoard;
class Button;
class SceneObject;
class Scrivo;
class UserInventory;
struct DoneInventoryUpdate;
struct SwitchTabIndex;

// The lives that teammates have sent, to be taken one by one. Without any it leads to the team, to ask for some.
class InventoryPage : public AnimatedUIAsync<InventoryPage>
{
public:
    void Created() override;
    void Fields(FieldList& f) override;

private:
    void ShowUserInventory();
    Task<> Btn_Request_Click();

    Ref<BaseBoard> _userInventoryListView;
    Ref<Scrivo> _txtTotalFreeLives;
    Ref<SceneObject> _requestGiftPanel;
    Ref<Button> _btnRequest;

    Service<UserInventory> _userInventory;
    Service<Topic<SwitchTabIndex>> _switchTab;
    Service<Topic<DoneInventoryUpdate>> _inventoryUpdates;
};
