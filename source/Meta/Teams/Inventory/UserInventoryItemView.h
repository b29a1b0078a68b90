#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Scene/Component.h"
#include <string>

class BankDef;
class Button;
class DynamicTexts;
class IInventoryApi;
class Scrivo;
class Toast;
class UserWallet;
struct IOnlineTime;
struct UserInventoryItem;

// One received life, with who sent it. It can be taken while there is room for a heart.
class UserInventoryItemView : public Component
{
public:
    void UpdateContent(const UserInventoryItem& item);

    void Created() override;
    void Fields(FieldList& f) override;

private:
    void ClaimInventoryItem();
    bool HasRoomForHeart() const;

    Ref<Scrivo> _txtUserName;
    Ref<Button> _btnAdd;

    Service<IInventoryApi> _inventoryApi;
    Service<UserWallet> _userWallet;
    Service<BankDef> _bankDef;
    Service<IOnlineTime> _onlineTime;
    Service<Toast> _toast;
    Service<DynamicTexts> _texts;

    std::string _itemId;
};
