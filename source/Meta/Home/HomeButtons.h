#pragma once

#include "Engine/Interface/Button.h"

class ShopOpener;

// The buttons of the home page that merely open a dialog.
class HomeButtons : public Component
{
public:
    void Init(ShopOpener& shop) { _shop = &shop; }
    void Created() override;
    void Fields(FieldList& f) override;

private:
    // At each press of the button, opens the dialog of that class with the input blocked meanwhile.
    template <class Dialog> void Opens(Button& button);

    Ref<Button> _btnCoin, _btnGem, _btnStars, _btnSettings;
    ShopOpener* _shop = nullptr;
};
