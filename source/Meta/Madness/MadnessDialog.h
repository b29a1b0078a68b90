#pragma once
#include "Common/Dialogs/AnimatedUI.h"

class BaseBoard;
class DynamicTexts;
class EventManager;
class MadnessMissionView;
class Scrivo;
class RowSnap;

// All levels of an event with their prizes. For a player who has no record of it any more, all are shown as passed.
class MadnessDialog : public AnimatedUIAsync<MadnessDialog>
{
public:
    struct Params
    {
        std::string EventId;
    };

    void Created() override;
    void Fields(FieldList& f) override;

private:
    void ShowLevels(int currentIndex);
    Task<> BtnInfoClicked();

    Ref<Scrivo> _txtDialogTitle;
    Ref<MadnessMissionView> _view;
    Ref<BaseBoard> _rows;
    Ref<RowSnap> _vss;
    Ref<Button> _btnInfo;

    const Params _params = Given();
    Service<const EventManager> _events;
    Service<const DynamicTexts> _texts;
};
