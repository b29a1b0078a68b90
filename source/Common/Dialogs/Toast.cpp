#include "Common/Dialogs/Toast.h"
#include "Engine/Interface/Rectangle.h"
#include "Engine/Scene/Template.h"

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
