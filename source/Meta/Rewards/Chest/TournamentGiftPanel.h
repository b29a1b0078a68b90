#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Scene/Component.h"
#include "Framework/Bank/BankItem.h"
#include <span>

class Button;
class GridLayout;
class Screen;
class Template;

// A bubble over a chest that has not been won yet, with what is in it. A tap anywhere closes it.
class TournamentGiftPanel : public Component
{
public:
    // The pop-over of the page or dialog that the object stands in; throws when there is none.
    static TournamentGiftPanel& Around(const SceneObject& object);

    void ShowPanel(std::span<const BankItem> prizes, const SceneObject& target);

    void Created() override;
    void Fields(FieldList& f) override;

protected:
    void SetPrizes(std::span<const BankItem> prizes);

private:
    void KeepOnScreen();

    Ref<SceneObject> _panelTrans;  // stands at the target; the bubble moves beside it where the screen ends
    Ref<GridLayout> _layoutGroup;
    AssetRef<Template> _giftItem;
    Ref<Button> _btnClose;
    int _maxColumnItems = 4;
    Service<Screen> _screen;
};
