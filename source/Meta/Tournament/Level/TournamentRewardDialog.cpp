#include "Meta/Tournament/Level/TournamentRewardDialog.h"

#include "Common/Menu/Widgets/RewardIcon.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Tournament/TournamentDefs.h"
#include "Meta/Rewards/GameRewardAnimations.h"
#include "Meta/Rewards/PrizesToCome.h"
#include "Meta/Tournament/Level/StarCups.h"
#include "Meta/Tournament/Parts/TournamentMarks.h"

static BankItem JoiningGift() { return {BankId::InfiniteHeart, 30}; }

void TournamentRewardDialog::Created()
{
    AnimatedDialog::Created();
    _giftIcon->Set(JoiningGift());
    OnPressOnce(*CloseButton(), [this] { return _giving = BtnCloseClicked(); });
}

static Task<> DisposeAfter(Task<> giving, Ref<SceneObject> dialog)
{
    co_await giving.Ended();
    if (dialog) dialog->Dispose();
}

void TournamentRewardDialog::Dispose()
{
    if (!Exists()) return;
    Owner().SetActive(false);
    DisposeAfter(_giving, Owner()).Forget();
}

Task<> TournamentRewardDialog::BtnCloseClicked()
{
    _marks->RemoveFromDevice(DeviceMark::LevelJoined);
    const BankItem gift = JoiningGift();
    _bankApi->Source({gift, ReasonMeta("join_tournament")}).Forget();
    ResetStarCups(*_bankApi, *_userWallet, 1);

    // Who has just unlocked the tournament is shown its ranking. That covers the counter to which the hearts would fly.
    if ((*_userWallet)[BankId::Level] != _tournamentDef->UnlockLevel())
    {
        const PrizesToCome prizesToCome(*_targets, {&gift, 1});
        co_await _rewards->SpawnRewardItem(gift.Id, 1, gift.Value);
        co_return co_await _targets->LetLand();
    }
    co_await Delay(0.3, _tournamentDialog->Life());
    co_await _tournamentDialog->Create();
}

void TournamentRewardDialog::Fields(FieldList& f)
{
    AnimatedDialog::Fields(f);
    f.FIELDS(_giftIcon);
}
