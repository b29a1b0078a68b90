#include "Meta/Pass/BonusBankItem.h"
#include "Engine/Scene/Scene.h"

void BonusBankItem::Show(bool isPassActive)
{
    _lockObj->SetActive(!isPassActive);
    _txtDesc->SetActive(!isPassActive);
    _txtUnlockDesc->SetActive(isPassActive);
}

void BonusBankItem::Fields(FieldList& f)
{
    f("_lockObj", _lockObj)("_txtDesc", _txtDesc)("_txtUnlockDesc", _txtUnlockDesc);
}
