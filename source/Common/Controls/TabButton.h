#pragma once
#include "Engine/Scene/Component.h"

class TabController;

// Lets the button on the same object select a tab.
class TabButton : public Component
{
public:
    void Created() override;
    void Fields(FieldList& f) override;

private:
    Ref<TabController> _tabs;
    int _index = 0;
};
