#pragma once
#include "Engine/Base/Ref.h"
#include "Framework/Chat/MessageData.h"
#include "Meta/Teams/Chat/Rows/ChatMessageItem.h"

class Button;
class IBankApi;
class IStorageApi;
class SceneObject;
class Scrivo;
class ToastGift;
class ZestlePassData;

// A teammate has bought the season pass: coins for each of the others, once for that teammate and season.
class ChatZestlePassMessageItem : public ChatMessageItem
{
public:
    static constexpr int Prize = 100;  // coins

    void SetItemData(MessageData data) override;  // its content is the end of the pass, in Unix seconds

    void Created() override;
    void Fields(FieldList& f) override;

private:
    bool IsClaimable() const;
    void ShowClaim();
    void ClaimPrize();

    Ref<Scrivo> _txtPrize;
    Ref<Button> _btnClaim;  // this and the rest are not on the player's own message
    Ref<SceneObject> _claimedPanel;
    Ref<ToastGift> _toastGift;

    Service<ZestlePassData> _zestlePassData;
    Service<IBankApi> _bankApi;
    Service<IStorageApi> _storageApi;
};
