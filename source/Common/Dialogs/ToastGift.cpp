#include "Common/Dialogs/ToastGift.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Common/Toolkit/BankItemExtension.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Utility/StaticVariables.h"

Task<> ToastGift::PlayToast(BankItem gift, bool destroyAtEnd)
{
    _imgIcon->Shown = _staticVariables->GetAddressableVariable<Picture>(gift.Id + "_Icon", *_assets);
    const bool doubles = gift.Id == BankId::InfiniteX2;
    _unlimited->SetActive(BankId::IsUnlimited(gift.Id) && !doubles);
    _double->SetActive(doubles);
    const std::string time = BankItemExtension::GetTimeText(gift, *_texts);
    _txtCount->SetText("+" + (time.empty() ? _language->Digits(std::to_string(gift.Value)) : time));
    co_await _animController->Play().Done();
    if (!Exists()) co_return;
    if (destroyAtEnd) Owner().Destroy();
    else Owner().SetActive(false);
}
