#pragma once
#include "Common/Menu/Doors.h"
#include "Meta/Madness/MadnessDialog.h"

// Says what an event asks for, and leads to the next level or to the list of its prizes.
class MadnessInfoDialog : public AnimatedUIAsync<MadnessInfoDialog>
{
public:
    struct Params
    {
        std::string EventId;
    };

    void Created() override;
    void Fields(FieldList& f) override;

private:
    std::string Description(int requiredCount) const;

    Ref<Scrivo> _txtDialogTitle, _txtDesc;
    Ref<MadnessMissionView> _view;
    Ref<Button> _btnPlay, _btnMadnessDialog;

    const Params _params = Given();
    Service<const EventManager> _events;
    Service<const DynamicTexts> _texts;
    Service<PlayDoor> _playDialog;
    Service<MadnessDialog::Factory> _madnessDialog;
};
