#include "Meta/Widgets/ButtonedEnumeration.h"

#include "Common/Sound/AudioPlayer.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Data/Assets.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Group.h"
#include "Engine/Scene/Scene.h"
#include "Meta/Widgets/HoldButton.h"

void ButtonedEnumeration::Created()
{
    _decrease->OnHold.Subscribe(Life(), [this](bool isHeld) { OnHeld(_isDecreaseHeld, isHeld); });
    _increase->OnHold.Subscribe(Life(), [this](bool isHeld) { OnHeld(_isIncreaseHeld, isHeld); });
    // Not every release is a click: the finger may have gone on to scroll the page.
    _decrease->Owner().Get<Button>().AddListener([this] { SetCurrentValue(_currentValue - 1); }, Life());
    _increase->Owner().Get<Button>().AddListener([this] { SetCurrentValue(_currentValue + 1); }, Life());
    _language->Changed.Subscribe(Life(), [this](const LanguageChanged&) { ShowValue(); });
    Refresh();
}

void ButtonedEnumeration::SetCurrentValue(int value)
{
    UpdateCurrentValueWithoutSound(value);
    if (_changeSFX) _changeSFX->PlayForget();
}

void ButtonedEnumeration::UpdateCurrentValueWithoutSound(int value)
{
    _currentValue = std::max(_minValue, std::min(value, _maxValue));  // the bounds may have crossed
    Refresh();
}

void ButtonedEnumeration::SetMinValue(int value)
{
    _minValue = value;
    Refresh();
}

void ButtonedEnumeration::SetMaxValue(int value)
{
    _maxValue = value;
    Refresh();
}

void ButtonedEnumeration::AddTexts(std::span<const std::string> keys)
{
    _texts.insert(_texts.end(), keys.begin(), keys.end());
    Refresh();
}

bool ButtonedEnumeration::IsClick() const { return Owner().Loop().Time() - _holdStart < 0.2; }

void ButtonedEnumeration::OnHeld(bool& isHeld, bool isHeldNow)
{
    isHeld = isHeldNow;
    _holdStart = Owner().Loop().Time();
}

void ButtonedEnumeration::Update()
{
    if (!HoldToEnumerate || _isIncreaseHeld == _isDecreaseHeld) return;
    if (_isIncreaseHeld ? _currentValue >= _maxValue : _currentValue <= _minValue) return;

    const double held = std::clamp((Owner().Loop().Time() - _holdStart) / MaxHoldTime, 0.0, 1.0);
    const double delay = std::lerp(MaxIncrementDelay, MinIncrementDelay, held);
    for (_holdBuffer += Owner().Loop().Delta(); _holdBuffer > delay; _holdBuffer -= delay)
        SetCurrentValue(_currentValue + (_isIncreaseHeld ? 1 : -1));
}

void ButtonedEnumeration::Refresh()
{
    ShowValue();
    if (OnValueChanged) OnValueChanged(_currentValue);

    auto allow = [](HoldButton& button, bool isAllowed) {
        button.Owner().Get<Button>().Interactable = isAllowed;
        if (auto* group = button.Owner().Find<Group>()) group->Opacity = isAllowed ? 1 : 0.45f;
    };
    allow(*_decrease, _minValue < _currentValue);
    allow(*_increase, _currentValue < _maxValue);
}

void ButtonedEnumeration::ShowValue()
{
    const bool hasText = !_numberEnumeration && _currentValue >= 0 && _currentValue < std::ssize(_texts);
    _currentOptionText->SetText(
        hasText ? _dynamicTexts->GetText(_texts[size_t(_currentValue)]) : _language->Number(_currentValue));
}

void ButtonedEnumeration::Fields(FieldList& f)
{
    f.FIELDS(_minValue, _maxValue, _currentValue, _decrease, _increase, _currentOptionText, _changeSFX,
        _numberEnumeration, _texts, HoldToEnumerate);
}
