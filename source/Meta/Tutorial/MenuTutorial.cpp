#include "Meta/Tutorial/MenuTutorial.h"

#include "Engine/Interface/Pointer.h"
#include "Engine/Scene/SceneTree.h"
#include "Engine/Tasks/Waits.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/UserWallet.h"
#include "Meta/Rewards/FlightTargets.h"

static Button* ShownButton(const SceneObject& target)
{
    for (Button* button : target.AllInChildren<Button>())
        if (button->IsActive()) return button;
    return nullptr;
}

static const SceneObject* FindNamed(const SceneObject& from, std::string_view name)
{
    if (from.Name == name) return &from;
    for (const SceneObject* child : from.Children())
        if (const SceneObject* found = FindNamed(*child, name)) return found;
    return nullptr;
}

void MenuTutorial::Started()
{
    TutorialLogic::Started();
    if (_target.empty()) return;
    const SceneObject* target = FindNamed(Owner().In().Get<SceneTree>().Root(), _target);  // may still be hidden
    if (!target) return;
    for (Button* button : target->AllInChildren<Button>())
        button->AddListener(
            [this] {
                if (CheckTutorial()) MarkAsSeen();
            },
            Life());
}

int MenuTutorial::Amount(std::string_view id) const { return (*_userWallet)[id]; }
int MenuTutorial::Level() const { return Amount(BankId::Level); }

Task<> MenuTutorial::ShowTutorial(CancelToken token)
{
    if (!_target.empty())
    {
        _buttons.clear();
        const SceneObject* target = _targets->Find(_target);
        if (Button* button = target ? ShownButton(*target) : nullptr; button && button->Interactable)
            _buttons.emplace_back(*button);
    }
    return TutorialLogic::ShowTutorial(token);
}

void MenuTutorial::OnTutorialLoaded()
{
    if (!ActiveTutorial->BtnDispose) return;
    if (_buttons.empty()) ActiveTutorial->BtnDispose->Owner().SetActive(true);
    else OfferWayOutIfStuck(ActiveTutorial).Forget();
}

// A quick finger may have turned the page, or opened a dialog, just before the tutorial came.
Task<> MenuTutorial::OfferWayOutIfStuck(Ref<TutorialView> view)
{
    constexpr double UntilAllStandsStill = 1.5;  // seconds
    co_await Delay(UntilAllStandsStill, view->Life());
    if (view && !CanReachTarget(*view)) view->BtnDispose->Owner().SetActive(true);
}

bool MenuTutorial::CanReachTarget(const TutorialView& view) const
{
    const Ref<Button> button = _buttons.front();
    if (!button) return false;
    for (const SceneObject* hit : _pointer->HitAll(button->Owner().Position()))
        if (hit->FindInParents<TutorialView>() != &view) return hit->FindInParents<Button>() == button.Get();
    return false;
}

void MenuTutorial::DisposeTutorial()
{
    if (ActiveTutorial) MarkAsSeen();
    TutorialLogic::DisposeTutorial();
}

void MenuTutorial::Fields(FieldList& f)
{
    TutorialLogic::Fields(f);
    f.FIELDS(_target);
}
