#pragma once
#include "Common/Dialogs/Spawnable.h"
#include "Engine/Interface/Button.h"
#include "Engine/Motion/Timeline.h"

// Any dialog, as others see it.
class IAnimatedUI
{
public:
    virtual ~IAnimatedUI() = default;
    virtual float TransitionDuration() const = 0;  // seconds until it has opened
    virtual void CloseAnimated() = 0;
    virtual Task<> WaitUntilCloseClicked() = 0;
};

// How a dialog opens and closes. Lives on the dialog's object; the frames in assets/dialogs have one.
class AnimatedUIOptions : public Component
{
public:
    Ref<Button> CloseButton;
    bool PlayReverseOnClose = true;
    float RewindTimescale = 2;  // closing is so much faster than opening
    Ref<Timeline> Sequence;     // none: the one on the dialog's own object

    void Fields(FieldList& f) override;
};

// What all dialogs share: a close button, an end that plays the opening backwards, and owners who wait for it. The
// opening starts by itself (PlayWhenEnabled) or is played by the dialog's own class.
class AnimatedDialog : public SpawnableComponent, public IAnimatedUI
{
public:
    float TransitionDuration() const final;
    Task<> WaitUntilCloseClicked() final;  // ends when it begins to close, or has gone in another way
    void CloseAnimated() override { CloseAnimatedAsync().Forget(); }
    virtual Task<> CloseAnimatedAsync();  // ends when the dialog has

    AnimatedUIOptions& Options() const { return *_options; }

    void Created() override;  // an override calls the base version first
    void OnEnabled() override {}
    void Destroyed() override;

protected:
    Button* CloseButton() const { return _options->CloseButton.Get(); }
    Task<> PlayClosing(CancelToken until);  // only the motion: the dialog stays

private:
    void ReleaseWaiters();

    Ref<AnimatedUIOptions> _options;
    std::deque<std::shared_ptr<Completion<>>> _waitForClose;
    bool _isClosing = false;  // a second close only waits for the first
};

// The base of a dialog's class: AnimatedUIAsync<PlayDialog>. What it is opened with is its Params: see Spawnable.h.
template <class T> class AnimatedUIAsync : public AnimatedDialog
{
public:
    using Factory = SpawnableFactoryAsync<T>;
};

// A dialog that is a fixed part of a scene: its holder, not its closing, decides when it is destroyed.
class AnimatedUI final : public AnimatedDialog
{
public:
    using Factory = SpawnableFactory<AnimatedUI>;
    struct DisposeRequest
    {};
    Topic<DisposeRequest> DisposeRequested;
    void Dispose() override
    {
        if (Exists()) DisposeRequested.Publish();
    }
};
