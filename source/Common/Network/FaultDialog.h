#pragma once
#include "Common/Dialogs/AnimatedUI.h"

class DynamicTexts;
class Scrivo;

// Tells the player why the server has refused, until the player closes it.
class FaultDialog : public AnimatedUIAsync<FaultDialog>
{
public:
    void SetFault(std::string_view faultKey);
    void Created() override;
    void Fields(FieldList& f) override;

private:
    Ref<Scrivo> _txtFaultMessage;
    Ref<Button> _btnOk;
    Service<DynamicTexts> _dynamicTexts;
};
