#pragma once
#include "Common/Dialogs/AnimatedUI.h"

class DynamicTexts;
class IStoreIntent;
class Scrivo;

// What the version server answers.
struct VersionData
{
    int version = 0;         // of the newest build
    bool mandatory = false;  // older builds must not go on

    void Fields(FieldList& f) { f("version", version)("mandatory", mandatory); }
};

// Leads to the store's page of a newer build.
// It stands above the menu's other dialogs and its tutorials, which may open after it and lead past it.
class UpdateDialog : public AnimatedUIAsync<UpdateDialog>
{
public:
    void SetValue(const VersionData& data);  // a mandatory update takes the close button away

    void Created() override;
    void Fields(FieldList& f) override;

private:
    Ref<Scrivo> _txtMessage;
    Ref<Button> _btnUpdate;
    Service<DynamicTexts> _dynamicTexts;
    Service<IStoreIntent> _storeIntent;
};
