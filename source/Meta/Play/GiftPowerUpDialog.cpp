#include "Meta/Play/GiftPowerUpDialog.h"

#include "Common/Menu/DialogFlows.h"
#include "Common/Menu/Widgets/RewardIcon.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Base/Format.h"
#include "Framework/Bank/BankItem.h"
#include "Meta/Rewards/GameRewardAnimations.h"

Task<> GiftPowerUpDialog::Show(Core::PowerUpType id)
{
    const std::string name = NameOf(id) + "PowerUp";
    _icon->SetIcon({name, GiftCount});
    _txtName->SetText(_texts->GetText(name + "_Title"));
    _txtDesc->SetText(_texts->GetText(name + "_Desc"));
    _txtAmount->SetText(Format("x{0}", GiftCount));
    _btnClaim->AddListener([this] { CloseAnimated(); }, Life());

    co_await WaitUntilGone(*this);
    co_await _rewardAnimations->SpawnPowerUps(id, GiftCount, 0);
}

void GiftPowerUpDialog::Fields(FieldList& f) { f.FIELDS(_icon, _txtName, _txtDesc, _txtAmount, _btnClaim); }
