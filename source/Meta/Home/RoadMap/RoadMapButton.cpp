#include "Meta/Home/RoadMap/RoadMapButton.h"

#include "Common/Text/Scrivo.h"
#include "Engine/Interface/Button.h"
#include "Engine/Scene/Scene.h"

void RoadMapButton::Show(int index, int currentLevel)
{
    const bool isLocked = index > currentLevel, isCurrent = index == currentLevel;
    Owner().Get<Image>().Shown = isLocked ? _lockSprite : isCurrent ? _currentSprite : _passedSprite;
    Owner().Get<Button>().Interactable = !isLocked;
    _textNumber->Owner().SetActive(!isLocked);
    _textNumber->SetText(std::to_string(index + 1));
    _padlock->SetActive(isLocked);
    _glow->SetActive(isCurrent);
}

void RoadMapButton::Fields(FieldList& f)
{
    f.FIELDS(_padlock, _glow);
    f("PassedSprite", _passedSprite)("CurrentSprite", _currentSprite)("LockSprite", _lockSprite);
    f("TextNumber", _textNumber);
}
