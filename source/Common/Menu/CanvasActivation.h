#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Scene/Component.h"
#include "Engine/Tasks/Task.h"

class Group;

// Takes a page out of sight and out of reach while a dialog covers it. Its components go on running.
class CanvasActivation : public Component
{
public:
    bool IsShown() const { return _isShown; }
    void SetActive(bool active);  // throws when it is so already

    void HideFor(Component& cover) { HideForAsync(cover).Forget(); }
    Task<> HideForAsync(Component& cover);  // from the end of a dialog's opening to the beginning of its closing

    void Created() override;
    void Fields(FieldList& f) override;

private:
    Ref<Group> _group;  // none: the one on its own object
    bool _isShown = true;
};
