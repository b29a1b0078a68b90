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
    const bool isNew = !Owner().IsActive();
    ShowButton(true);
    if (isNew) Rise();
}

// The list above has been read for a while: it gives way bit by bit.
void ClaimPanel::Rise()
{
    auto& foot = Owner().Get<Rectangle>();
    _rising.Complete();
    const float height = foot.Size().Y;
    foot.SetHeight(0);
    _rising = Animate(*this, 0, height, 0.25, [&foot](float shown) { foot.SetHeight(shown); });
}

void ClaimPanel::ShowResult(int rank, bool hasPrize)
{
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

void ClaimPanel::Hide() { Owner().SetActive(false); }

void ClaimPanel::Fields(FieldList& f)
{
    f.FIELDS(_btnClaim, _claimObj, _continueObj, _rankPanel, _prizePanel, _betterLuckPanel, _readyPanel, _txtRank,
        _imgPrize, _prizeSprites);
}
