#include "Meta/Teams/Inventory/UserInventoryItemView.h"

#include "Common/Dialogs/Toast.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Data/Fields.h"
#include "Engine/Interface/Button.h"
#include "Framework/Bank/BankDef.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Inventory/IInventoryApi.h"
#include "Framework/Inventory/UserInventory.h"
#include "Framework/Time/IOnlineTime.h"
#include "Meta/Teams/PlayerText.h"

void UserInventoryItemView::Created()
{
    _btnAdd->AddListener([this] { ClaimInventoryItem(); }, Life());
}

void UserInventoryItemView::UpdateContent(const UserInventoryItem& item)
{
    _itemId = item.Id;
    _txtUserName->SetText(PlayerText::Name(item.SenderName));
}

void UserInventoryItemView::ClaimInventoryItem()
{
    if (HasRoomForHeart()) Caught(_inventoryApi->ClaimItem(_itemId)).Forget();
    else _toast->Show(_texts->GetText("LivesIsFull"));
}

bool UserInventoryItemView::HasRoomForHeart() const
{
    const int64_t now = _onlineTime->UtcNowOffset();
    if (_userWallet->IsCurrencyInfinite(BankId::Heart, now)) return false;
    return GetHeart(*_userWallet) <
           BankUtility::GetMaxCapacity(_bankDef->Currencies.at(BankId::Heart), *_userWallet, now);
}

void UserInventoryItemView::Fields(FieldList& f) { f.FIELDS(_txtUserName, _btnAdd); }
