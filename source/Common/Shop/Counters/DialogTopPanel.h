#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Scene/Component.h"

class Button;
class ShopOpener;

// The wallet above a dialog, with a way into the shop. Its counters are WalletCounters, which count up by themselves
// while rewards fly to them.
class DialogTopPanel : public Component
{
public:
    void Created() override;
    void Fields(FieldList& f) override;

private:
    Ref<Button> _btnStore;  // optional
    Service<ShopOpener> _shop;
};
