#pragma once
#include "Common/Dialogs/AnimatedUI.h"

class DynamicTexts;
class EventManager;
class MadnessMissionView;
class RowList;
class Scrivo;
class ScrollView;

// All levels of an event with their prizes. For a player who has no record of it any more, all are shown as passed.
class MadnessDialog : public AnimatedUIAsync<std::string, MadnessDialog>
{
public:
    void Created() override;
    void Fields(FieldList& f) override;

private:
    Task<> ShowLevels(int currentIndex);
    Task<> BtnInfoClicked();

    Ref<Scrivo> _txtDialogTitle;
    Ref<MadnessMissionView> _view;
    Ref<RowList> _rows;
    Ref<ScrollView> _scroll;
    Ref<Button> _btnInfo;

    std::string _eventId = Given();
    Service<const EventManager> _events;
    Service<const DynamicTexts> _texts;
};
