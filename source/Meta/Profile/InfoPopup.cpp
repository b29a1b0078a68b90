#include "Meta/Profile/InfoPopup.h"
#include "Engine/Interface/Pointer.h"
#include "Engine/Scene/Scene.h"

void InfoPopup::ShowPopup(const std::string& info)
{
    Owner().SetActive(true);
    _txtInfo->SetText(info);
}

void InfoPopup::Update()
{
    if (_pointer->WentDown()) Owner().SetActive(false);
}
