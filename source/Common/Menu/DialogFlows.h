#pragma once
#include "Common/Dialogs/AnimatedUI.h"
#include "Common/Scenes/LoadingPanel.h"
#include "Engine/Tasks/Waits.h"

#include <functional>

class Button;

// How buttons lead to dialogs, and dialogs to what follows them. Wherever a factory is asked for, a door will do.

using TaskAction = std::function<Task<>()>;

// Ends when the dialog has been destroyed; at once when it is gone already.
Task<> WaitUntilGone(Component& dialog);

// The same for a dialog that it opens.
template <class Factory> Task<> OpenUntilGone(Factory& factory, typename Factory::Params params = NoParams())
{
    if (Ref<Component> dialog = co_await factory.Create(std::move(params))) co_await WaitUntilGone(*dialog);
}

// Opens a dialog that nobody has tapped for, once the loading overlay has lifted. Ends when the dialog has gone.
template <class Factory>
Task<> AutoOpen(LoadingPanel& loading, Factory& factory, typename Factory::Params params = NoParams())
{
    Ref<Component> dialog;
    {
        const TouchBlock block(&loading);
        co_await WaitWhile([&] { return loading.IsActive(); }, factory.Life());
        dialog = co_await factory.Create(std::move(params));
    }
    if (dialog) co_await WaitUntilGone(*dialog);
}

// Runs the task at each click, and ignores clicks until it has ended or failed.
void OnPress(Button& button, TaskAction task);

// The same for a grant that may happen only once: further clicks count only after the task has failed.
void OnPressOnce(Button& button, TaskAction task);

// Closes a dialog that is about a span of time when that has passed.
Task<> CloseAfter(AnimatedDialog& dialog, Task<> span);

// Closes the dialog and runs the action meanwhile: between two dialogs, what lies behind them stays dark. The action
// may still use the dialog's services, but not its objects.
Task<> CloseThen(AnimatedDialog& dialog, TaskAction action);
