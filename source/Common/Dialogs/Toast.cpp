#include "Common/Dialogs/Toast.h"
#include "Engine/Interface/Rectangle.h"
#include "Engine/Scene/Template.h"
#include "Framework/Utility/StaticVariables.h"

void Toast::Show(const std::string& text, float yOffset, float textScale, float)
{
    if (_initedToast) _initedToast->Owner().DestroyNow();
    _initedToast = _template->Copy(Owner().In(), Owner()).Get<ToastView>();
    auto& place = _initedToast->Owner().Get<Rectangle>();
    place.SetAnchoredPosition(place.AnchoredPosition() + Vector2{0, yOffset});
    _initedToast->Text->SetText(text);
    _initedToast->Text->Owner().SetLocalScale(textScale);
    Play(_initedToast).Forget();
}

Task<> Toast::Play(Ref<ToastView> toast)
{
    Motion shown = toast->TextAnimator->Play();
    double last = Owner().Loop().Time() + _maxWaitTime;
    co_await WaitWhile([&] { return toast && shown.IsRunning() && Owner().Loop().Time() < last; }, Life());
    if (toast) toast->Owner().Destroy();  // else a newer one has taken its place
}

void Toast::Fields(FieldList& f) { f("_template", _template)("_maxWaitTime", _maxWaitTime); }

void ToastGift::Init(StaticVariables& staticVariables, Assets& assets, Language& language)
{
    _language = &language;
    _staticVariables = &staticVariables;
    _assets = &assets;
}

Task<> ToastGift::PlayToast(BankItem gift, bool destroyAtEnd)
{
    _imgIcon->Shown = _staticVariables->GetAddressableVariable<Picture>(gift.Id + "_Icon", *_assets);
    _txtCount->Value = _language->Digits(Format("+{0}", gift.Value));
    co_await _animController->Play().Done();
    if (!Exists()) co_return;
    if (destroyAtEnd) Owner().Destroy();
    else Owner().SetActive(false);
}
