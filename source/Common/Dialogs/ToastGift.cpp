#include "Common/Dialogs/ToastGift.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Common/Toolkit/BankItemExtension.h"
#include "Engine/Scene/Template.h"
#include "Engine/Tasks/Groups.h"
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

Task<> ToastGift::PlayToasts(std::vector<BankItem> gifts, std::shared_ptr<const Template> toast, SceneObject& parent,
    Vector3 place, double gap, CancelToken until)
{
    constexpr float LineHeight = 110;  // units
    std::vector<Task<>> playing;
    for (size_t linesBelow = gifts.size(); const BankItem& gift : gifts)
    {
        SceneObject& shown = toast->Copy(parent.In(), parent);
        shown.SetPosition(place);
        shown.SetLocalPosition(shown.LocalPosition() + Vector3{0, LineHeight * float(--linesBelow), 0});
        playing.push_back(shown.Get<ToastGift>().PlayToast(gift, true));
        co_await Delay(gap, until);
    }
    co_await All(std::move(playing));
}

void ToastGift::Fields(FieldList& f) { f.FIELDS(_imgIcon, _unlimited, _double, _txtCount, _animController); }
