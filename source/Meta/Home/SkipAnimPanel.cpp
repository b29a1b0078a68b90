#include "Meta/Home/SkipAnimPanel.h"

#include "Engine/Scene/Scene.h"
#include "Meta/Home/MainMenuSequencer.h"

void SkipAnimPanel::Follow(MainMenuSequencer& sequencer)
{
    _sequencer = &sequencer;
    sequencer.SkipOffered.Subscribe(Life(), [this](bool isOffered) { SetActivePanel(isOffered); });
}

void SkipAnimPanel::Created()
{
    SetActivePanel(false);
    _btnSkip->AddListener([this] { SkipAndPlay().Forget(); }, Life());
    _btnMergeSkip->AddListener([this] { Skip(); }, Life());
}

void SkipAnimPanel::Skip()
{
    SetActivePanel(false);
    _sequencer->SkipAnimations();
}

Task<> SkipAnimPanel::SkipAndPlay()
{
    Skip();
    if (co_await _sequencer->WaitForDoneAsync()) co_return;
    _btnTargetGreen->Submit();
    _btnTargetPink->Submit();
}

void SkipAnimPanel::Fields(FieldList& f)
{
    f("_skipPanel", _skipPanel)("_btnSkip", _btnSkip)("_btnMergeSkip", _btnMergeSkip);
    f("_btnTargetGreen", _btnTargetGreen)("_btnTargetPink", _btnTargetPink);
}
