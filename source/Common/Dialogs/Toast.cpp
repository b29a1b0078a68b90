#include "Common/Dialogs/Toast.h"
#include "Common/Controls/FadeAway.h"
#include "Engine/Interface/Canvas.h"
#include "Engine/Interface/Rectangle.h"
#include "Engine/Scene/SceneTree.h"
#include "Engine/Scene/Template.h"
#include "Engine/Tasks/Waits.h"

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

void Toast::Show(const std::string& text, float yOffset, float textScale, float)
{
    if (_initedToast) _initedToast->Owner().DestroyNow();
    _initedToast = _template->Copy(Owner().In(), Owner()).Get<ToastView>();
    auto& place = _initedToast->Owner().Get<Rectangle>();
    float width = 320;
    for (const ToastHeight* dialog : _tree->Root().AllInChildren<ToastHeight>())
        if (dialog->IsActive()) width = std::max(width, dialog->Width);
    const Vector2 usual = place.AnchoredPosition();
    place.SetAnchoredPosition({usual.X, HeightAtDialog().value_or(usual.Y) + yOffset});
    _initedToast->Text->SetText(text);
    _initedToast->Text->Owner().SetLocalScale(textScale);
    FitPlate(place, _initedToast->Text->Owner().Get<Text>(), textScale, width);
    Play(_initedToast, yOffset).Forget();
}

// None while no dialog is open.
std::optional<float> Toast::HeightAtDialog() const
{
    const float top = Owner().Get<Canvas>().SafeArea().Max.Y - Owner().Get<Rectangle>().Inside().Min.Y;
    std::optional<float> height;
    for (const ToastHeight* dialog : _tree->Root().AllInChildren<ToastHeight>())
        if (dialog->IsActive()) height = dialog->Height + (dialog->Height < 0 ? top : 0);
    return height;
}

void Toast::Hide()
{
    if (const Ref<ToastView> toast = std::exchange(_initedToast, {})) FadeAway(toast->Owner());
}

Task<> Toast::Play(Ref<ToastView> toast, float yOffset)
{
    Motion shown = toast->TextAnimator->Play();
    const double last = Owner().Loop().Time() + _maxWaitTime;
    std::optional<float> height = HeightAtDialog();
    while (toast && shown.IsRunning() && Owner().Loop().Time() < last)
    {
        // A dialog that opens over the toast moves it off its buttons.
        const std::optional<float> before = std::exchange(height, HeightAtDialog());
        auto& place = toast->Owner().Get<Rectangle>();
        if (height && height != before) place.SetAnchoredPosition({place.AnchoredPosition().X, *height + yOffset});
        co_await NextFrame(Life());
    }
    if (toast) toast->Owner().Destroy();  // else a newer one has taken its place
}

void Toast::Fields(FieldList& f) { f.FIELDS(_template, _maxWaitTime); }
