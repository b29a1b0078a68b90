#pragma once
#include "Engine/Interface/Button.h"

// Passes the clicks of the button beside it on to another, while that one is shown.
class RedirectButton : public Component
{
public:
    void Created() override
    {
        Owner().Get<Button>().AddListener([this] { Redirect(); }, Life());
    }
    void Fields(FieldList& f) override { f.FIELDS(_targetButton); }

private:
    void Redirect() const
    {
        if (_targetButton && _targetButton->Owner().IsActive()) _targetButton->Click();
    }

    Ref<Button> _targetButton;
};
