#include "Meta/Tutorial/MenuTutorial.h"

#include "Common/Menu/BankIds.h"
#include "Framework/Bank/UserWallet.h"
#include "Meta/Rewards/FlightTargets.h"

static Button* ButtonOf(const SceneObject& object)
{
    for (Button* button : object.AllInChildren<Button>())
        if (button->IsActive()) return button;
    return object.FindInParents<Button>();
}

void MenuTutorial::Init(UserWallet& wallet, FlightTargets& targets)
{
    _userWallet = &wallet;
    _targets = &targets;
}

int MenuTutorial::Amount(std::string_view id) const { return (*_userWallet)[id]; }
int MenuTutorial::Level() const { return Amount(BankId::Level); }

Task<> MenuTutorial::ShowTutorial(CancelToken token)
{
    if (!_target.empty())
    {
        _buttons.clear();
        const SceneObject* target = _targets->Find(_target);
        if (Button* button = target ? ButtonOf(*target) : nullptr; button && button->Interactable)
            _buttons.emplace_back(*button);
    }
    return TutorialLogic::ShowTutorial(token);
}

void MenuTutorial::OnTutorialLoaded()
{
    if (_buttons.empty() && ActiveTutorial->BtnDispose) ActiveTutorial->BtnDispose->Owner().SetActive(true);
}

void MenuTutorial::Fields(FieldList& f)
{
    TutorialLogic::Fields(f);
    f("_target", _target);
}
