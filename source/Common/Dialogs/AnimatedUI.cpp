#include "Common/Dialogs/AnimatedUI.h"
#include "Engine/Interface/Group.h"
#include "Framework/Utility/CrashTrack.h"
#include <cmath>

void AnimatedUIOptions::Fields(FieldList& f) { f.FIELDS(CloseButton, PlayReverseOnClose, RewindTimescale, Sequence); }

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
    if (_options->PlayReverseOnClose) co_await PlayClosing({});
    if (buttons) buttons->Interactable = wereUsable;  // for a dialog that is kept and shown again
    if (Exists()) Dispose();
    _isClosing = false;
}

// One that is still opening turns round where it stands, and has only that part of the way to go.
Task<> AnimatedDialog::PlayClosing(CancelToken until)
{
    const Ref<Timeline> sequence = _options->Sequence;
    const double speed = _options->RewindTimescale;
    if (!sequence || speed <= 0 || !std::isfinite(sequence->Length())) co_return;  // it would never end
    const bool isOpen = !sequence->IsPlaying();
    const double seconds = std::round((isOpen ? sequence->Length() : sequence->Place()) / speed * 1000) / 1000;
    sequence->PlayBackwards(speed, isOpen);
    if (sequence->Unscaled) co_await RealDelay(seconds, until);
    else co_await Delay(seconds, until);
}

void AnimatedDialog::Destroyed()
{
    if (Owner().In().Closing().IsCancelled()) _waitForClose.clear();  // the owners end with the scene
    else ReleaseWaiters();
}
