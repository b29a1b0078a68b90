#pragma once
#include "Common/ShellMessages.h"
#include "Engine/Motion/Timeline.h"

// Plays a timeline from its start whenever its object is shown or the menu opens.
class LoadAnimOnEnable : public Component
{
public:
    void Started() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void Fields(FieldList& f) override { f.FIELDS(_anim); }

private:
    Ref<Timeline> _anim;
    OptionalService<Topic<MenuOpened>> _menuOpened;
};
