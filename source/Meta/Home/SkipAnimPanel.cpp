#include "Meta/Home/SkipAnimPanel.h"

#include "Common/Controls/PopUp.h"
#include "Common/Scenes/MainMenuParent.h"
#include "Engine/Scene/Scene.h"
#include "Meta/Home/MainMenuSequencer.h"

void SkipAnimPanel::Follow(MainMenuSequencer& sequencer)
{
    _sequencer = &sequencer;
    sequencer.SkipOffered.Subscribe(Life(), [this](bool isOffered) { SetActivePanel(isOffered); });
}

void SkipAnimPanel::Created()
{
    _btnSkip->AddListener([this] { SkipAndPlay().Forget(); }, Life());
    _btnMergeSkip->AddListener([this] { Skip(); }, Life());
}

void SkipAnimPanel::SetActivePanel(bool state)
{
    if (!_skipPanel) return;  // a tutorial that ends with the menu still ends its sequence
    if (state) OpenPopUp(*_skipPanel);
    else ClosePopUp(*_skipPanel);
}

void SkipAnimPanel::Skip()
{
    SetActivePanel(false);
    _sequencer->SkipAnimations();
}

Task<> SkipAnimPanel::SkipAndPlay()
{
    Skip();
    // The merge screen is still open when the prize of its mini-game flies, and covers the play button.
    if (co_await _sequencer->WaitForDoneAsync() || _roots->Menu->ShowsDialog()) co_return;
    _btnTargetGreen->Submit();
    _btnTargetPink->Submit();
}

void SkipAnimPanel::Fields(FieldList& f)
{
    f.FIELDS(_skipPanel, _btnSkip, _btnMergeSkip, _btnTargetGreen, _btnTargetPink);
}
