#include "Common/Dialogs/ToastGift.h"
#include "Common/Text/Language.h"
#include "Framework/Utility/StaticVariables.h"

Task<> ToastGift::PlayToast(BankItem gift, bool destroyAtEnd)
{
    _imgIcon->Shown = _staticVariables->GetAddressableVariable<Picture>(gift.Id + "_Icon", *_assets);
    _txtCount->Value = _language->Digits(Format("+{0}", gift.Value));
    co_await _animController->Play().Done();
    if (!Exists()) co_return;
    if (destroyAtEnd) Owner().Destroy();
    else Owner().SetActive(false);
}
