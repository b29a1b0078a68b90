#include "Common/Menu/Widgets/FeatureLock.h"

#include "Common/Dialogs/Toast.h"
#include "Common/Text/DynamicTexts.h"
#include "Engine/Scene/Scene.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/UserWallet.h"

void FeatureLock::Created()
{
    _language->Changed.Subscribe(Life(), [this](const LanguageChanged&) { ShowText(); });
}

FeatureLock::State FeatureLock::Show(Levels levels)
{
    _levels = levels;
    const State state = Current();
    (_widget ? *_widget : Owner()).SetActive(state != State::Hidden);
    _lockPanel->SetActive(state == State::Locked);
    ShowText();
    return state;
}

FeatureLock::State FeatureLock::Current() const
{
    const int level = (*_wallet)[BankId::Level];
    if (level >= _levels.OpensAt) return State::Open;
    return level >= _levels.SeenFrom ? State::Locked : State::Hidden;
}

bool FeatureLock::Refuse() const
{
    if (Current() == State::Open) return false;
    _toast->Show(_texts->GetText("UnlockFeatureAt", _levels.Shown));
    return true;
}

void FeatureLock::ShowText() { _txtLock->SetText(_texts->GetText("UnlockAtLevel", _levels.Shown)); }

void FeatureLock::Fields(FieldList& f) { f.FIELDS(_widget, _lockPanel, _txtLock); }
