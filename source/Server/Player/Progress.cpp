#include "Server/Player/Progress.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/WalletRules.h"
#include "Server/Competition/SoloTournaments.h"
#include "Server/Competition/TeamBattle.h"
#include "Server/Competition/TeamChest.h"
#include "Server/Player/Documents.h"
#include "Server/Player/Events.h"
#include "Server/Player/Wallets.h"
#include "Server/Social/Members.h"

namespace Server::Progress
{
static int32_t AmountIn(const std::vector<BankItem>& record, std::string_view id)
{
    int32_t amount = 0;
    for (const BankItem& item : record)
        if (item.Id == id && item.Value > 0) amount = AddCapped(amount, item.Value);
    return amount;
}

static void ScoreInTournaments(Call& call, const std::vector<BankItem>& record, int32_t level)
{
    if (int32_t cups = AmountIn(record, BankId::StarCup)) LevelTournament::Score(call, cups);
    if (int32_t crowns = AmountIn(record, BankId::ProfileCrown)) RoyalLeague::Score(call, crowns);

    int32_t stars = AmountIn(record, BankId::Star);
    Membership membership = Members::Of(call, call.Player);
    if (!stars || !membership.IsMember()) return;
    if (level >= call.Defs.TeamChest.UnlockLevel) TeamChest::Score(call, membership.Team, stars);
    if (level >= call.Defs.TeamBattle.UnlockLevel) TeamBattle::Score(call, membership.Team, stars);
}

std::string AddRecord(Call& call)
{
    BankItemsDTO win = Wallets::ReadItems(call);
    StoredWallet wallet(call, call.Player);
    WalletRules::CountOnlyNextLevel(wallet, win);
    const std::vector<BankItem>& record = win.Items;
    WalletRules::ResetCrownsFor(wallet, record);
    WalletRules::Source(wallet, call.Defs.Bank, record, call.MadeAt());
    wallet.Save();
    call.Db.Run("UPDATE players SET last_win = ?2 WHERE id = ?1", call.Player, call.Now);
    Events::AddRecord(call, record);
    ScoreInTournaments(call, record, wallet[BankId::Level]);
    return {};
}

std::string Reset(Call& call)
{
    StoredWallet wallet(call, call.Player);
    WalletRules::ResetProgress(wallet);
    wallet.Save();
    for (auto name : {"merge_data", "seagull_gift_data", "tutorial_data"}) Documents::Empty(call, name);
    return {};
}
}  // namespace Server::Progress
