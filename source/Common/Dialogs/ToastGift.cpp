#include "Common/Dialogs/ToastGift.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Utility/StaticVariables.h"

Task<> ToastGift::PlayToast(BankItem gift, bool destroyAtEnd)
{
    _imgIcon->Shown = _staticVariables->GetAddressableVariable<Picture>(gift.Id + "_Icon", *_assets);
    const bool isUnlimited = BankId::IsUnlimited(gift.Id);  // an hour of hearts is not 60 hearts
    const bool doubles = gift.Id == BankId::InfiniteX2;
    _unlimited->SetActive(isUnlimited && !doubles);
    _double->SetActive(doubles);
    _txtCount->SetText("+" + (isUnlimited ? _texts->GetText("InfiniteText", gift.Value)
                                          : _language->Digits(std::to_string(gift.Value))));
    co_await _animController->Play().Done();
    if (!Exists()) co_return;
    if (destroyAtEnd) Owner().Destroy();
    else Owner().SetActive(false);
}
