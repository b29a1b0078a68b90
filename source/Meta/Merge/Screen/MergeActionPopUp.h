#pragma once
#include <functional>

#include "Engine/Scene/ActionList.h"
#include "Engine/Scene/SceneObject.h"

class Button;
class Rectangle;
class Scrivo;

// The bubble over a slot of the strip: the coins that its item pays, and a button while they wait.
class MergeActionPopUp : public Component
{
public:
    void ShowPopUp(SceneObject& target, int coin, std::function<void()> claimAction);
    void ClosePopUp();
    void ForceClaimMode();  // until it is shown again, only its own button closes it
    bool IsOpen() const;

    void Created() override;
    void LateUpdate() override;
    void Fields(FieldList& f) override;
    void Actions(ActionList& a) override { a("ForceClaimMode", &MergeActionPopUp::ForceClaimMode); }

private:
    void Claim();

    Ref<SceneObject> _objPanel, _panelTrans;
    Ref<Rectangle> _bubble;
    Ref<Button> _btnClose, _btnClaim;
    Ref<Scrivo> _txtCoin;

    Ref<SceneObject> _targetTrans;
    std::function<void()> _claimAction;
};
