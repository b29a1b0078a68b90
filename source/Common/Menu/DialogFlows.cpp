#include "Common/Menu/DialogFlows.h"

#include "Engine/Interface/Button.h"
#include "Engine/Scene/Scene.h"

namespace
{
Task<> RunPress(Button&, TaskAction task, std::shared_ptr<bool> isDeaf, bool staysDeaf)
{
    *isDeaf = true;
    try
    {
        co_await task();
    }
    catch (...)
    {
        *isDeaf = false;
        throw;
    }
    *isDeaf = staysDeaf;
}

void ListenToPress(Button& button, TaskAction task, bool isOnce)
{
    button.AddListener([&button, task = std::move(task), isDeaf = std::make_shared<bool>(false), isOnce] {
        if (!*isDeaf) RunPress(button, task, isDeaf, isOnce).Forget();
    });
}
}  // namespace

Task<> WaitUntilGone(Component& dialog)
{
    co_await WaitWhile([&] { return dialog.Exists(); });
}

void OnPress(Button& button, TaskAction task) { ListenToPress(button, std::move(task), false); }

void OnPressOnce(Button& button, TaskAction task) { ListenToPress(button, std::move(task), true); }

Task<> CloseAfter(AnimatedDialog& dialog, Task<> span)
{
    co_await span;
    dialog.CloseAnimated();
}

Task<> CloseThen(AnimatedDialog& dialog, TaskAction action)
{
    const Task<> closing = dialog.CloseAnimatedAsync();
    co_await action();
    co_await closing;
}
