#include "Common/Menu/CanvasActivation.h"

#include "Common/Dialogs/AnimatedUI.h"
#include "Engine/Interface/Group.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Tasks/Waits.h"

void CanvasActivation::Created()
{
    if (!_group) _group = Owner().Find<Group>();
    if (!_group) _group = Owner().Add<Group>();
}

void CanvasActivation::SetActive(bool active)
{
    if (active == _isShown) throw std::logic_error(Format("Canvas is already in this state. State: {0}", active));
    _isShown = active;
    _group->Opacity = active ? 1 : 0;
    _group->BlocksPointer = active;
}

Task<> CanvasActivation::HideForAsync(Component& cover)
{
    auto* dialog = dynamic_cast<IAnimatedUI*>(&cover);
    const Task<> closing = dialog ? dialog->WaitUntilCloseClicked() : Task<>();
    auto covers = [&] { return cover.Exists() && cover.IsActive() && (!dialog || closing.IsPending()); };

    if (dialog) co_await Delay(dialog->TransitionDuration(), Life());
    if (!covers()) co_return;
    SetActive(false);
    co_await WaitWhile(covers, Life());
    SetActive(true);
}

void CanvasActivation::Fields(FieldList& f) { f.FIELDS(_group); }
