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
    constexpr double SecondTap = 0.35;  // seconds: it would press what has come under the finger
    LoadingPanel* panel = dialog.Owner().In().Find<LoadingPanel>();
    const Task<> closing = dialog.CloseAnimatedAsync();
    const Task<> next = action();
    {
        const TouchBlock block(panel);
        co_await Delay(SecondTap);
    }
    co_await next;
    co_await closing;
}
