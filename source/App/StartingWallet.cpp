#include "App/StartingWallet.h"
#include "App/CommandLine.h"
#include "Common/Level/LevelsData.h"
#include "Engine/Services/Scope.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/SetAmount.h"
#include "Framework/Bank/WalletRules.h"
#include "Framework/Time/IOnlineTime.h"
#include <algorithm>
#include <sstream>

std::vector<BankItem> ReadAmounts(const std::string& text)
{
    std::vector<BankItem> amounts;
    std::istringstream list(text);
    for (std::string entry; std::getline(list, entry, ',');)
    {
        const size_t sign = entry.find('=');
        const double amount = sign == 0 || sign == entry.npos ? -1 : CommandLine::Number(entry.substr(sign + 1));
        if (amount < 0 || amount > INT32_MAX) throw std::invalid_argument("amounts are like Level=30,Coin=50");
        amounts.push_back({entry.substr(0, sign), int32_t(amount)});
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
