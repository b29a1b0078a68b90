#include "MiniGames/Arcade/Dialogs/MiniGameTryAgainDialog.h"
#include "Common/Look/Theme.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Menu/MiniGameResults.h"
#include "Common/Menu/Widgets/RewardIcon.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "MiniGames/Arcade/MiniGameVisit.h"

void MiniGameTryAgainDialog::Created()
{
    AnimatedDialog::Created();
    OnPressOnce(*_btnClaim, [this] { return ClaimPrize(); });
    for (const BankItem& prize : _params.Prizes)
    {
        if (&prize != &_params.Prizes.front()) _plusObj->Copy(Owner().In(), *_prizeBoard);
        _prizeItem->Copy(Owner().In(), *_prizeBoard).Get<RewardIcon>().Set(prize);
    }
}

void MiniGameTryAgainDialog::Started()
{
    const bool paysNothing =
        std::ranges::all_of(_params.Prizes, [](const BankItem& prize) { return prize.Value <= 0; });
    for (const Ref<SceneObject>& object : _missed) object->SetActive(paysNothing);
    for (const Ref<SceneObject>& object : _won) object->SetActive(!paysNothing);
    if (!paysNothing) return;
    Owner().Get<Theme>().Select(_missColour);
    _txtTitle->SetText(_texts->GetText("MiniGameLostTitle"));
    _txtClaim->SetText(_texts->GetText("Continue"));
}

void MiniGameTryAgainDialog::Fields(FieldList& f)
{
    f.FIELDS(_txtTitle, _txtClaim, _won, _missed, _missColour, _prizeBoard, _prizeItem, _plusObj, _btnClaim);
}

Task<> MiniGameTryAgainDialog::ClaimPrize()
{
    *_results = {true, _params.Prizes};
    _visit->BackToMenu().Forget();
    return CloseAnimatedAsync();
}
