#include "Common/Dialogs/Toast.h"
#include "Common/Controls/FadeAway.h"
#include "Engine/Interface/Canvas.h"
#include "Engine/Interface/Rectangle.h"
#include "Engine/Scene/SceneTree.h"
#include "Engine/Scene/Template.h"

namespace
{
// Makes the plate no wider than its text needs.
void FitPlate(Rectangle& plate, Text& text, float textScale, float least)
{
    const Vector2 room = text.Owner().Get<Rectangle>().Size();
    text.Box = room;
    const float taken = std::ceil(text.Measure().X * textScale) + 2;
    plate.SetWidth(std::max(least, plate.Size().X - std::max(0.0f, room.X - taken)));
}
}  // namespace

void ToastHeight::OnEnabled()
{
    if (_toast) _toast->MakeWayFor(*this);
}

void Toast::Show(const std::string& text, float yOffset, float textScale, float)
{
    if (_initedToast) _initedToast->Owner().DestroyNow();
    _initedToast = _template->Copy(Owner().In(), Owner()).Get<ToastView>();
    auto& place = _initedToast->Owner().Get<Rectangle>();
    Vector2 position = place.AnchoredPosition();
    float width = 320;
    for (const ToastHeight* dialog : _tree->Root().AllInChildren<ToastHeight>())
        if (dialog->IsActive())
        {
            position.Y = HeightAt(*dialog);
            width = std::max(width, dialog->Width);
        }
    place.SetAnchoredPosition(position + Vector2{0, yOffset});
    _initedToast->Text->SetText(text);
    _initedToast->Text->Owner().SetLocalScale(textScale);
    FitPlate(place, _initedToast->Text->Owner().Get<Text>(), textScale, width);
    Play(_initedToast).Forget();
}

void Toast::MakeWayFor(const ToastHeight& dialog)
{
    if (!_initedToast) return;
    auto& place = _initedToast->Owner().Get<Rectangle>();
    place.SetAnchoredPosition({place.AnchoredPosition().X, HeightAt(dialog)});
}

float Toast::HeightAt(const ToastHeight& dialog) const
{
    if (dialog.Height >= 0) return dialog.Height;
    return dialog.Height + Owner().Get<Canvas>().SafeArea().Max.Y - Owner().Get<Rectangle>().Inside().Min.Y;
}

void Toast::Hide()
{
    if (const Ref<ToastView> toast = std::exchange(_initedToast, {})) FadeAway(toast->Owner());
}

Task<> Toast::Play(Ref<ToastView> toast)
{
    Motion shown = toast->TextAnimator->Play();
    double last = Owner().Loop().Time() + _maxWaitTime;
    co_await WaitWhile([&] { return toast && shown.IsRunning() && Owner().Loop().Time() < last; }, Life());
    if (toast) toast->Owner().Destroy();  // else a newer one has taken its place
}

void Toast::Fields(FieldList& f) { f.FIELDS(_template, _maxWaitTime); }
