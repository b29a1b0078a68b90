#include "Meta/Merge/Gifts/MergeMagnetController.h"

#include "Common/Menu/DialogFlows.h"
#include "Common/Menu/Widgets/Countdown.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Storage/MergeMagnetTime.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Time/IOnlineTime.h"
#include "Meta/Rewards/GameRewardAnimations.h"
#include <algorithm>

static constexpr char MagnetClaimTs[] = "MagnetClaimTs";  // in the wallet: the hour of the last claim, since 1970
static constexpr int64_t SecondsOfClaimHour = 3600;

void MergeMagnetController::Created()
{
    _walletUpdates->Subscribe(Life(), [this](const DoneWalletUpdate&) { SetItemUI(); });
}

void MergeMagnetController::Started()
{
    OnPress(*_btnMagnet, [this] { return ShowMagnetDialog(); });
    SetItemUI();
}

bool MergeMagnetController::IsClaimOpen(int64_t now) const
{
    const int64_t start = _magnetTime->CalculateStartTsBasedOnEndTs(_endTs);
    const auto isInWindow = [&](int64_t time) { return start < time && time < _endTs; };

    // A claim in the window's first hour is stored as its very start, and counts too.
    const int64_t claim = int64_t((*_wallet)[MagnetClaimTs]) * SecondsOfClaimHour;
    return isInWindow(now) && (*_wallet)[BankId::Level] >= UnlockLevel && claim != start && !isInWindow(claim);
}

void MergeMagnetController::SetItemUI()
{
    const int64_t now = _onlineTime->UtcNowOffset();
    _endTs = _magnetTime->GetCurrentTournamentEndTs(now);
    const bool isOpen = IsClaimOpen(now);
    _btnMagnet->Owner().SetActive(isOpen);
    if (isOpen) ShowTimer().Forget();
    else _txtTimer->Stop();
}

Task<> MergeMagnetController::ShowTimer()
{
    co_await _txtTimer->Run(_endTs);
    _btnMagnet->Owner().SetActive(false);
}

Task<> MergeMagnetController::ShowMagnetDialog()
{
    const Ref<MergeMagnetDialog> dialog = co_await _magnetDialog->Create();
    dialog->SetDialogData(_endTs, [widget = Ref<MergeMagnetController>(*this)] {
        if (widget) widget->SetMagnetClaimTs();
    });
}

// Paid before the magnet flies: during a flight the claim would be offered again.
void MergeMagnetController::SetMagnetClaimTs()
{
    const int32_t last = (*_wallet)[MagnetClaimTs];
    const auto offset = int32_t(_onlineTime->UtcNowOffset() / SecondsOfClaimHour) - last;
    if (offset == 0) return;
    if (offset < 0) _bank->Sink(BankItem{MagnetClaimTs, -offset}).Forget();  // the clock was set back
    BankItemsDTO claim(BankItem{MagnetClaimTs, std::max(0, offset)});
    claim.WithItem(BankId::MergeMagnet, FreeSeconds).OnlyWhile(MagnetClaimTs, last + std::min(0, offset));
    _bank->Source(claim.WithReason("claim_merge_magnet")).Forget();
    _rewards->ShowRewardItem(BankId::MergeMagnet).Forget();
}

void MergeMagnetController::Fields(FieldList& f) { f.FIELDS(_btnMagnet, _txtTimer); }
