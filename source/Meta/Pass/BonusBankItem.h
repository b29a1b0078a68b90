#pragma once
#include "Engine/Data/Fields.h"
#include "Engine/Scene/SceneObject.h"

// The line under the ladder that tells of the coins for spare keys.
class BonusBankItem : public Component
{
public:
    void Show(bool isPassActive);
    void Fields(FieldList& f) override;

private:
    Ref<SceneObject> _lockObj, _txtDesc, _txtUnlockDesc;
};
