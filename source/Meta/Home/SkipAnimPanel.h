#pragma once
#include "Common/Scenes/SceneRoots.h"
#include "Engine/Interface/Button.h"

class MainMenuSequencer;

// Lies over the menu while rewards fly. A tap hurries them; a tap on the play button also presses that afterwards.
class SkipAnimPanel : public Component
{
public:
    void Follow(MainMenuSequencer& sequencer);
    void SetActivePanel(bool state);

    void Created() override;
    void Fields(FieldList& f) override;

private:
    void Skip();
    Task<> SkipAndPlay();

    Ref<SceneObject> _skipPanel;
    Ref<Button> _btnSkip, _btnMergeSkip;
    Ref<Button> _btnTargetGreen, _btnTargetPink;  // the play button and the stage button; one of them is shown
    Service<SceneRoots> _roots;
    MainMenuSequencer* _sequencer = nullptr;
};
