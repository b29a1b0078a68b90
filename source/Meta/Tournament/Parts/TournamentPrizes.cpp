#include "Meta/Tournament/Parts/TournamentPrizes.h"

#include "Common/Scenes/LoadingPanel.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Offline/OfflineDataValidator.h"
#include "Meta/Rewards/GameRewardAnimations.h"
#include "Meta/Rewards/PrizesToCome.h"
#include "Meta/Tournament/Parts/TournamentDialog.h"

Task<> TournamentPrizes::Collect(
    TournamentDialog& dialog, PendingPrizeDTO prize, std::string reason, std::string chestName)
{
    if (prize.Id.empty()) prize.Prize.Rewards.clear();
    std::vector<Chest> chests{{std::move(chestName), std::move(prize.Prize.Rewards)}};
    return Collect(dialog, std::move(chests), std::move(reason));
}

// The wallet takes the prizes in before anything else: a server's wallet that is read meanwhile may hold them already.
Task<> TournamentPrizes::Collect(TournamentDialog& dialog, std::vector<Chest> chests, std::string reason)
{
    std::vector<BankItem> all;
    for (const Chest& chest : chests)
    {
        all.insert(all.end(), chest.Items.begin(), chest.Items.end());
        if (!chest.Items.empty()) _bank->Source({chest.Items, ReasonMeta(reason)}, false).Forget();
    }

    const PrizesToCome prizesToCome(*_targets, all);
    co_await Hide(dialog);
    co_await OpenChests(dialog, std::move(chests));
}

void TournamentPrizes::FetchGranted() { _validator->SyncAgain(); }

Task<> TournamentPrizes::Hide(TournamentDialog& dialog)
{
    TouchBlock block(_loading);
    if (dialog.Exists()) co_await dialog.HideDialog();
}

// The hidden dialog goes also when a chest fails, or the menu's sequence would wait for it for ever.
Task<> TournamentPrizes::OpenChests(TournamentDialog& dialog, std::vector<Chest> chests)
{
    try
    {
        for (const Chest& chest : chests)
            if (!chest.Items.empty()) co_await _rewards->ShowChestDialog(chest.Name, chest.Items);
    }
    catch (...)
    {
        dialog.Dispose();
        throw;
    }
    dialog.Dispose();
}
