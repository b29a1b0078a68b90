#include "Common/Tutorial/TutorialLogic.h"
#include "Engine/Tasks/Completion.h"
#include "Engine/Tasks/Groups.h"

void TutorialLogic::Fields(FieldList& f)
{
    f.FIELDS(_autoRun, _tutorialView, _buttons, _unmaskButtons, _deactiveProps, _deactiveBehaviours);
}

void TutorialLogic::Started()
{
    if (_autoRun) ExecuteLogic().Forget();
}

void TutorialLogic::SetActiveProps(bool state)
{
    for (const Ref<SceneObject>& prop : _deactiveProps)
        if (prop) prop->SetActive(state);
    for (const Ref<Component>& behaviour : _deactiveBehaviours)
        if (behaviour) behaviour->SetEnabled(state);
}

Task<bool> TutorialLogic::ExecuteLogic(CancelToken token)
{
    if (!CheckTutorial()) co_return false;

    // A tutorial that fails must not leave the menu without its buttons.
    struct Running
    {
        TutorialLogic& Of;
        bool HidesProps = true;
        ~Running()
        {
            if (HidesProps) Of.SetActiveProps(true);
            Of._isRunning = false;
        }
    } running{*this};
    _isRunning = true;
    SetActiveProps(false);

    co_await WaitBeforeShow();
    token.ThrowIfCancelled();
    if (CheckTutorial()) co_await ShowTutorial(token);  // the player may have learned it meanwhile

    running.HidesProps = false;
    SetActiveProps(true);
    co_await WaitAfterShow();
    co_return true;
}

Task<> TutorialLogic::ShowTutorial(CancelToken token)
{
    if (_tutorialView.empty())
    {
        Log::Error("TutorialView is null: {0}", Owner().Name);
        co_return;
    }
    const std::shared_ptr<const Template> view = _assets->Find<Template>(_tutorialView);
    if (!view) co_return;

    _disposed = false;
    ActiveTutorial = _tutorialViewFactory->Create(*view);
    if (_unmaskButtons) ActiveTutorial->SetButtons(_buttons);

    const Task<> showing = WaitForEnd(token);
    const TaskStatus end = co_await showing.Ended();
    if (!_disposed) DisposeTutorial();
    if (end == TaskStatus::Failed) co_await showing;
}

Task<> TutorialLogic::WaitForEnd(CancelToken token)
{
    CancelSource waiting(token, Life());
    auto closed = std::make_shared<Completion<>>(waiting.Token());
    std::vector<Task<>> ends{OverrideCloseTask(), closed->Wait()};
    for (const Ref<Button>& button : _buttons)
        if (button) ends.push_back(button->NextClick(waiting.Token()));
    if (ActiveTutorial->BtnDispose) ends.push_back(ActiveTutorial->BtnDispose->NextClick(waiting.Token()));
    ActiveTutorial->OnDispose = [closed] { closed->Set(); };

    OnTutorialLoaded();
    const Task<size_t> first = Any(std::move(ends));
    co_await first.Ended();
    waiting.Cancel();
    co_await first;
}

Task<> TutorialLogic::OverrideCloseTask()
{
    Completion<> never(ActiveTutorial->Life());
    co_await never.Wait();
}

void TutorialLogic::DisposeTutorial()
{
    _disposed = true;
    if (Ref<TutorialView> view = std::exchange(ActiveTutorial, {})) view->Dispose();
}
