#include "Meta/Pass/BonusBankItem.h"
#include "Engine/Scene/Scene.h"

void BonusBankItem::Show(bool isPassActive)
{
    _lockObj->SetActive(!isPassActive);
    _txtDesc->SetActive(!isPassActive);
    _txtUnlockDesc->SetActive(isPassActive);
}

void BonusBankItem::Fields(FieldList& f) { f.FIELDS(_lockObj, _txtDesc, _txtUnlockDesc); }
