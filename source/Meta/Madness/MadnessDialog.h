#pragma once
#include "Common/Dialogs/AnimatedUI.h"

class BaseBoard;
class DynamicTexts;
class EventManager;
class MadnessMissionView;
class Scrivo;
class RowSnap;

// All levels of an event with their prizes. For a player who has no record of it any more, all are shown as passed.
class MadnessDialog : public AnimatedUIAsync<std::string, MadnessDialog>
{
public:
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

    std::string _eventId = Given();
    Service<const EventManager> _events;
    Service<const DynamicTexts> _texts;
};
