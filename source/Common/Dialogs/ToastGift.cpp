#include "Common/Dialogs/ToastGift.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Utility/StaticVariables.h"

Task<> ToastGift::PlayToast(BankItem gift, bool destroyAtEnd)
{
    _imgIcon->Shown = _staticVariables->GetAddressableVariable<Picture>(gift.Id + "_Icon", *_assets);
    const bool doubles = gift.Id == BankId::InfiniteX2;
    _unlimited->SetActive(BankId::IsUnlimited(gift.Id) && !doubles);
    _double->SetActive(doubles);
    _txtCount->SetText("+" + AmountOf(gift));
    co_await _animController->Play().Done();
    if (!Exists()) co_return;
    if (destroyAtEnd) Owner().Destroy();
    else Owner().SetActive(false);
}

// An hour of hearts is not 60 hearts, and a minute of the magnet not 60 magnets.
std::string ToastGift::AmountOf(const BankItem& gift) const
{
    if (BankId::IsUnlimited(gift.Id)) return _texts->GetText("InfiniteText", gift.Value);
    if (gift.Id == BankId::MergeMagnet) return _texts->GetText("InfiniteTextSec", gift.Value);
    return _language->Digits(std::to_string(gift.Value));
}
