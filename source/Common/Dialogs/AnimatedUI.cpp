#include "Common/Dialogs/AnimatedUI.h"
#include "Engine/Interface/Group.h"
#include "Framework/Utility/CrashTrack.h"
#include <cmath>

void AnimatedUIOptions::Fields(FieldList& f)
{
    f("CloseButton", CloseButton)("PlayReverseOnClose", PlayReverseOnClose);
    f("RewindTimescale", RewindTimescale)("Sequence", Sequence);
}

void AnimatedDialog::Created()
{
    CrashTrack::SetMethod("Dialog " + Owner().Name);
    auto* authored = Owner().Find<AnimatedUIOptions>();
    _options = authored ? *authored : Owner().Add<AnimatedUIOptions>();
    if (!_options->Sequence)
        if (auto* own = Owner().Find<Timeline>()) _options->Sequence = *own;
    if (_options->CloseButton) _options->CloseButton->AddListener([this] { CloseAnimated(); }, Life());
}

float AnimatedDialog::TransitionDuration() const
{
    return _options->Sequence ? float(_options->Sequence->Length()) : 0;
}

Task<> AnimatedDialog::WaitUntilCloseClicked()
{
    if (!Exists() || !Owner().IsActiveSelf()) return {};
    return _waitForClose.emplace_back(std::make_shared<Completion<>>(CancelToken()))->Wait();
}

// An owner goes on inside this, before the dialog moves.
void AnimatedDialog::ReleaseWaiters()
{
    for (auto waiting = std::exchange(_waitForClose, {}); const auto& one : waiting) one->Set();
}

Task<> AnimatedDialog::CloseAnimatedAsync()
{
    if (std::exchange(_isClosing, true))
    {
        co_await WaitWhile([this] { return _isClosing; });
        co_return;
    }
    const Ref<Group> buttons = Owner().Find<Group>() ? Owner().Get<Group>() : Owner().Add<Group>();
    const bool wereUsable = std::exchange(buttons->Interactable, false);  // no button works while it closes
    ReleaseWaiters();
    Ref<Timeline> sequence = _options->Sequence;
    const double speed = _options->RewindTimescale;
    if (sequence && _options->PlayReverseOnClose && speed > 0 &&
        std::isfinite(sequence->Length()))  // else it never ends
    {
        const bool isOpening = sequence->IsPlaying();  // then it turns round where it stands
        const double seconds = (isOpening ? sequence->Place() : sequence->Length()) / speed;
        sequence->PlayBackwards(speed, !isOpening);
        const double rounded = std::round(seconds * 1000) / 1000;
        if (sequence->Unscaled) co_await RealDelay(rounded);
        else co_await Delay(rounded);
    }
    if (buttons) buttons->Interactable = wereUsable;  // for a dialog that is kept and shown again
    if (Exists()) Dispose();
    _isClosing = false;
}

void AnimatedDialog::Destroyed()
{
    if (Owner().In().Closing().IsCancelled()) _waitForClose.clear();  // the owners end with the scene
    else ReleaseWaiters();
}
