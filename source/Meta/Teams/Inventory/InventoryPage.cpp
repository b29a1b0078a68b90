#include "Meta/Teams/Inventory/InventoryPage.h"

#include "Common/Controls/BaseBoard.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Menu/Widgets/Bump.h"
#include "Common/ShellMessages.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Data/Fields.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Pointer.h"
#include "Engine/Scene/SceneObject.h"
#include "Framework/Inventory/UserInventory.h"
#include "Framework/Storage/StorageTopics.h"
#include "Meta/Teams/Inventory/UserInventoryItemView.h"

void InventoryPage::Created()
{
    AnimatedDialog::Created();
    _inventoryUpdates->Subscribe(Life(), [this](const DoneInventoryUpdate&) {
        ShowUserInventory();
        Owner().In().Get<Pointer>().EndTaps();  // each row may now show another heart
        Bump::Play(_txtTotalFreeLives->Owner());
    });
    OnPress(*_btnRequest, [this] { return Btn_Request_Click(); });
    ShowUserInventory();
}

void InventoryPage::ShowUserInventory()
{
    const auto& items = _userInventory->Items;
    _txtTotalFreeLives->SetText(std::to_string(items.size()));
    _userInventoryListView->Show<UserInventoryItemView>(
        items, [](UserInventoryItemView& row, const auto& entry) { row.UpdateContent(entry.second); });
    _requestGiftPanel->SetActive(items.empty());
}

Task<> InventoryPage::Btn_Request_Click()
{
    co_await CloseAnimatedAsync();
    _switchTab->Publish({TeamTabIndex});
}

void InventoryPage::Fields(FieldList& f)
{
    f.FIELDS(_userInventoryListView, _txtTotalFreeLives, _requestGiftPanel, _btnRequest);
}
