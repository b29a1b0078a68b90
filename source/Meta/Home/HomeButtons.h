#pragma once
#include "Engine/Interface/Button.h"
#include "Meta/Account/Settings/SettingsPage.h"
#include "Meta/Areas/LowStarDialog.h"
#include "Meta/Merge/Gems/GemDialog.h"

class ShopOpener;

// The buttons of the home page that merely open a dialog.
class HomeButtons : public Component
{
public:
    void Created() override;
    void Fields(FieldList& f) override;

private:
    Ref<Button> _btnCoin, _btnGem, _btnStars, _btnSettings;
    Service<ShopOpener> _shop;
    Service<GemDialog::Factory> _gems;
    Service<LowStarDialog::Factory> _stars;
    Service<SettingsPage::Factory> _settings;
};
