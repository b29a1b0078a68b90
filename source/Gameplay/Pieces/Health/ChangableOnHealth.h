#pragma once
#include "Engine/Scene/Component.h"

// A look that follows the health of its piece.
class ChangableOnHealth : public Component
{
public:
    void Created() override;

protected:
    virtual void OnHealthChange(int) {}
};
