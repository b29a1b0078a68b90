#include "Meta/Teams/Chat/Rows/ChatZestlePassMessageItem.h"

#include "Common/Dialogs/ToastGift.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Data/Fields.h"
#include "Engine/Interface/Button.h"
#include "Engine/Scene/SceneObject.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/BankItem.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Storage/ZestlePassData.h"
#include "Framework/Sync/IStorageApi.h"
#include <optional>

void ChatZestlePassMessageItem::Created()
{
    _txtPrize->SetText(std::to_string(Prize));
    if (_btnClaim) _btnClaim->AddListener([this] { ClaimPrize(); }, Life());
}

void ChatZestlePassMessageItem::SetItemData(MessageData data)
{
    ChatMessageItem::SetItemData(std::move(data));
    if (_btnClaim) ShowClaim();
}

bool ChatZestlePassMessageItem::IsClaimable() const
{
    const std::optional<int64_t> passEnd = ContentAsNumber();
    return passEnd && !_zestlePassData->IsTeammatePrizeClaimed(Data().userId, *passEnd);
}

void ChatZestlePassMessageItem::ShowClaim()
{
    _btnClaim->Owner().SetActive(IsClaimable());
    _claimedPanel->SetActive(!IsClaimable());
}

void ChatZestlePassMessageItem::ClaimPrize()
{
    if (!IsClaimable()) return ShowClaim();  // another row told of the same pass

    _zestlePassData->SetTeammatePrizeClaimed(Data().userId, *ContentAsNumber());
    _storageApi->Set(*_zestlePassData, true).Forget();
    BankItemsDTO prize({BankId::Coin, Prize});
    _bankApi->Source(prize.WithReason("claim_teammate_zestle_pass").RecordedIn(*_zestlePassData)).Forget();
    ShowClaim();
    if (!_toastGift) return;
    _toastGift->Owner().SetActive(true);
    _toastGift->PlayToast({BankId::Coin, Prize}, true).Forget();
}

void ChatZestlePassMessageItem::Fields(FieldList& f)
{
    ChatMessageItem::Fields(f);
    f.FIELDS(_txtPrize, _btnClaim, _claimedPanel, _toastGift);
}
