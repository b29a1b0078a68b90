#include "Common/Shop/Coins/BoosterTutorial.h"
#include "Common/Scenes/LoadingPanel.h"
#include "Common/Shop/Coins/BoostersSettings.h"
#include "Engine/Interface/Button.h"
#include "Engine/Tasks/Waits.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Utility/PlayerPrefsPro.h"

constexpr const char* BoosterTutorialShownKey = "BoosterTutorial";

void BoosterTutorial::Created()
{
    _btnSkipTutorial->AddListener([this] { ForceClose(); }, Life());
    if (!IsDue()) return;
    _preferences->SetInt(BoosterTutorialShownKey, 1);
    ShowTutorial().Forget();
}

bool BoosterTutorial::IsDue() const
{
    auto unlocksNow = [this](const std::string& booster) {
        return _settings->Settings.at(booster).UnlockLevel == (*_wallet)[BankId::Level];
    };
    return !_preferences->HasKey(BoosterTutorialShownKey) && std::ranges::any_of(_boosters, unlocksNow);
}

Task<> BoosterTutorial::ShowTutorial()
{
    constexpr double DialogOpening = 0.4, ReadingTime = 0.5;  // seconds

    const TouchBlock block(_loading);
    co_await Delay(DialogOpening, Life());
    _tutorialObject->SetActive(true);

    _highlight = co_await _highlights->Create();
    _highlight->OnDisposed.Subscribe(Life(), [this](const auto&) {
        if (_tutorialObject) _tutorialObject->SetActive(false);
    });
    co_await NextFrame(Life());
    if (!_highlight) co_return;
    _highlight->UnmaskOn(*_slots);
    co_await Delay(ReadingTime, Life());
}

void BoosterTutorial::ForceClose()
{
    if (Ref<TutorialHighlight> highlight = std::exchange(_highlight, nullptr)) highlight->Dispose();
}

void BoosterTutorial::Fields(FieldList& f) { f.FIELDS(_boosters, _tutorialObject, _slots, _btnSkipTutorial); }
