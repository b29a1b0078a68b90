#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Scene/Component.h"

#include <functional>
#include <span>
#include <vector>

class AudioPlayer;
class DynamicTexts;
class HoldButton;
class Language;
class Scrivo;

// A number or one of several texts, between a button for less and one for more.
class ButtonedEnumeration : public Component
{
public:
    bool HoldToEnumerate = false;             // a held button repeats, faster and faster
    std::function<void(int)> OnValueChanged;  // at every change of the value, the bounds or the options

    int CurrentValue() const { return _currentValue; }
    void SetCurrentValue(int value);  // kept within the bounds
    void UpdateCurrentValueWithoutSound(int value);

    int MinValue() const { return _minValue; }
    int MaxValue() const { return _maxValue; }
    void SetMinValue(int value);  // the current value stays, also outside the new bounds
    void SetMaxValue(int value);

    // Text keys, for the values from 0 on.
    void AddText(const std::string& key) { AddTexts({&key, 1}); }
    void AddTexts(std::span<const std::string> keys);

    bool IsClick() const;  // the last press or release was a moment ago

    void Created() override;
    void Update() override;
    void OnDisabled() override { _isIncreaseHeld = _isDecreaseHeld = false; }
    void Fields(FieldList& f) override;

private:
    static constexpr float MaxHoldTime = 2, MinIncrementDelay = 0.1f, MaxIncrementDelay = 1;  // seconds

    void OnHeld(bool& isHeld, bool isHeldNow);
    void Refresh();
    void ShowValue();

    int _minValue = 0, _maxValue = 0, _currentValue = 0;
    Ref<HoldButton> _decrease, _increase;
    Ref<Scrivo> _currentOptionText;
    AssetRef<AudioPlayer> _changeSFX;
    bool _numberEnumeration = false;  // shows the value itself
    std::vector<std::string> _texts;

    Service<DynamicTexts> _dynamicTexts;
    Service<Language> _language;

    bool _isIncreaseHeld = false, _isDecreaseHeld = false;
    double _holdStart = 0, _holdBuffer = 0;  // game seconds
};
