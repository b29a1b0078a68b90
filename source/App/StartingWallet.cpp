#include "App/StartingWallet.h"
#include "App/CommandLine.h"
#include "Common/Level/LevelsData.h"
#include "Engine/Data/Assets.h"
#include "Engine/Services/Scope.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/SetAmount.h"
#include "Framework/Bank/WalletRules.h"
#include "Framework/Time/IOnlineTime.h"
#include "Framework/Utility/LastLevel.h"
#include <algorithm>
#include <sstream>

static void NeedKnown(const BankDef& def, std::string_view id)
{
    if (BankId::IsUnlimited(id)) id.remove_prefix(BankId::UnlimitedPrefix.size());
    const std::string base(id);
    if (def.Currencies.contains(base) || def.Collectibles.contains(base) || def.Items.contains(base)) return;
    throw std::invalid_argument("assets/definitions/bank_defs.json lists no " + base);
}

static double ReadAmount(const Assets& assets, const std::string& text)
{
    constexpr std::string_view LastLevel = "LastLevel";
    if (!text.starts_with(LastLevel)) return CommandLine::Number(text);
    const std::string before = text.substr(LastLevel.size());
    return CountLevels(assets) + (before.empty() ? 0 : CommandLine::Number(before));
}

std::vector<BankItem> ReadAmounts(const Scope& project, const std::string& text)
{
    std::vector<BankItem> amounts;
    std::istringstream list(text);
    for (std::string entry; std::getline(list, entry, ',');)
    {
        const size_t sign = std::min(entry.find('='), entry.size());
        const std::string id = entry.substr(0, sign);
        const double amount =
            id.empty() || id == entry ? -1 : ReadAmount(project.Get<Assets>(), entry.substr(sign + 1));
        if (amount < 0 || amount > INT32_MAX) throw std::invalid_argument("amounts are like Level=30,Coin=50");
        NeedKnown(project.Get<BankDef>(), id);
        amounts.push_back({id, int32_t(amount)});
    }
    return amounts;
}

void SetWallet(Scope& project, const std::vector<BankItem>& amounts)
{
    auto& bank = project.Get<IBankApi>();
    const auto& wallet = project.Get<UserWallet>();
    for (const BankItem& wanted : amounts)
    {
        if (wallet[wanted.Id] == wanted.Value) continue;
        SetAmount(bank, wallet, wanted.Id, wanted.Value, ReasonMeta("developer")).Forget();
    }
}

void SetStartingWallet(Scope& project, std::vector<BankItem> amounts)
{
    if (amounts.empty()) return;
    // A new wallet's first refill is due at once, and would bring back a heart that is taken here.
    WalletRules::RefillAll(
        project.Get<UserWallet>(), project.Get<BankDef>(), project.Get<IOnlineTime>().UtcNowOffset());

    auto names = [&](std::string_view id) { return std::ranges::count(amounts, id, &BankItem::Id) > 0; };
    if ((names(BankId::Level) || names(BankId::Crown)) && !names(BankId::TutorialLevel))
        amounts.push_back({BankId::TutorialLevel, project.Get<LevelsData>().TutorialLevelCount});
    SetWallet(project, amounts);
}
