#include "Meta/Merge/Screen/MergeActionPopUp.h"

#include <algorithm>

#include "Common/Controls/PopUp.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Base/Format.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Rectangle.h"
#include "Engine/Scene/SceneObject.h"

void MergeActionPopUp::Created()
{
    _btnClose->AddListener([this] { ClosePopUp(); }, Life());
    _btnClaim->AddListener([this] { Claim(); }, Life());
}

void MergeActionPopUp::ShowPopUp(SceneObject& target, int coin, std::function<void()> claimAction)
{
    _btnClose->Interactable = true;
    _targetTrans = target;
    _claimAction = std::move(claimAction);
    _txtCoin->SetText(Format("x{0}", coin));
    _btnClaim->Owner().SetActive(_claimAction != nullptr);
    OpenPopUp(*_objPanel);
}

void MergeActionPopUp::ClosePopUp()
{
    _claimAction = nullptr;
    ::ClosePopUp(*_objPanel);
}

void MergeActionPopUp::ForceClaimMode() { _btnClose->Interactable = false; }

bool MergeActionPopUp::IsOpen() const { return IsPopUpOpen(*_objPanel); }

void MergeActionPopUp::Claim()
{
    if (const auto action = std::exchange(_claimAction, nullptr)) action();
    ClosePopUp();
}

// The tail follows its slot while the strip slides; the bubble stays on the screen.
void MergeActionPopUp::LateUpdate()
{
    constexpr float Margin = 16;
    if (!_objPanel->IsActive() || !_targetTrans) return;
    _panelTrans->SetPosition(_targetTrans->Position());

    const float reach = std::max(0.0f, (Owner().Get<Rectangle>().Size().X - _bubble->Size().X) / 2 - Margin);
    const float tail = _panelTrans->LocalPosition().X;
    _bubble->SetAnchoredPosition({std::clamp(tail, -reach, reach) - tail, _bubble->AnchoredPosition().Y});
}

void MergeActionPopUp::Fields(FieldList& f)
{
    f.FIELDS(_objPanel, _panelTrans, _bubble, _btnClose, _btnClaim, _txtCoin);
}
