#pragma once
#include "Common/Tutorial/TutorialView.h"

// A one-time tutorial of the menu. A derived class says when it is due and marks it as seen; this one hides what would
// disturb, shows the view, and waits until a button that it points at is pressed or the view is closed.
class TutorialLogic : public Component
{
public:
    // False at once when it is not due; else true when it has ended, or the player has learned it before it came.
    Task<bool> ExecuteLogic() { return ExecuteLogic(Life()); }
    Task<bool> ExecuteLogic(CancelToken token);
    bool IsRunning() const { return _isRunning; }  // from being due to its end
    void SetActiveProps(bool state);

    void Started() override;
    void Destroyed() override { DisposeTutorial(); }
    void Fields(FieldList& f) override;

protected:
    virtual bool CheckTutorial() = 0;
    virtual Task<> WaitBeforeShow() { return {}; }
    virtual Task<> ShowTutorial(CancelToken token);
    virtual void OnTutorialLoaded() {}
    virtual Task<> OverrideCloseTask();  // another way to end the lesson; by default it never finishes
    virtual Task<> WaitAfterShow() { return {}; }
    // An override marks the tutorial as seen when there is an ActiveTutorial, then calls this one.
    virtual void DisposeTutorial();

    Ref<TutorialView> ActiveTutorial;
    std::vector<Ref<Button>> _buttons;

private:
    Task<> WaitForEnd(CancelToken token);

    std::string _tutorialView;  // address of its template
    std::vector<Ref<SceneObject>> _deactiveProps;
    std::vector<Ref<Component>> _deactiveBehaviours;
    bool _autoRun = false, _unmaskButtons = true;

    Service<TutorialView::Factory> _tutorialViewFactory;
    Service<Assets> _assets;

    bool _isRunning = false, _disposed = false;
};
