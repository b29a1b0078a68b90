#include "Meta/Tournament/Parts/ClaimPanel.h"

#include "Common/Text/Scrivo.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Image.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Scene/Scene.h"
#include "Meta/Tournament/Parts/Ranks.h"

void ClaimPanel::OnClaim(TaskAction claim) { OnPress(*_btnClaim, std::move(claim)); }

void ClaimPanel::ShowReadyChest()
{
    for (const Ref<SceneObject>& result : {_rankPanel, _prizePanel, _betterLuckPanel}) result->SetActive(false);
    _readyPanel->SetActive(true);
    _moving.Complete();
    const bool isNew = !Owner().IsActive();
    ShowButton(true);
    if (isNew) Move(true);
}

// The list beside it is being read: it gives way, or takes the place again, bit by bit.
void ClaimPanel::Move(bool comes)
{
    auto& foot = Owner().Get<Rectangle>();
    const float height = foot.Size().Y, from = comes ? 0 : height;
    foot.SetHeight(from);
    _moving = Animate(*this, from, height - from, 0.25, [&foot](float shown) { foot.SetHeight(shown); });
    if (comes) return;
    _moving.OnEnd([this, &foot, height] {
        Owner().SetActive(false);
        foot.SetHeight(height);
    });
}

void ClaimPanel::Leave()
{
    _moving.Complete();
    if (Owner().IsActive()) Move(false);
}

void ClaimPanel::ShowResult(int rank, bool hasPrize)
{
    _moving.Complete();
    _readyPanel->SetActive(false);
    _rankPanel->SetActive(rank > 0);
    _txtRank->SetText(std::to_string(rank));
    _prizePanel->SetActive(hasPrize);
    _imgPrize->Shown = EntryOfRank(_prizeSprites, rank);
    _betterLuckPanel->SetActive(!hasPrize);
    ShowButton(hasPrize);
}

void ClaimPanel::ShowButton(bool hasPrize)
{
    _claimObj->SetActive(hasPrize);
    _continueObj->SetActive(!hasPrize);
    Owner().SetActive(true);
}

void ClaimPanel::Hide()
{
    _moving.Complete();
    Owner().SetActive(false);
}

void ClaimPanel::Fields(FieldList& f)
{
    f.FIELDS(_btnClaim, _claimObj, _continueObj, _rankPanel, _prizePanel, _betterLuckPanel, _readyPanel, _txtRank,
        _imgPrize, _prizeSprites);
}
