#include "Common/Menu/UnseenPrizes.h"

#include "Common/Toolkit/BankItemExtension.h"
#include "Framework/Storage/StorageTopics.h"

UnseenPrizes::UnseenPrizes()
{
    // It may be another account's data.
    _loaded->Subscribe(Life(), [this](const DoneOnlineObjectLoad&) { _prizes.clear(); });
}

void UnseenPrizes::Add(const std::string& chest, const std::vector<BankItem>& prizes)
{
    if (prizes.empty()) return;
    BankItemExtension::AddByIds(_prizes[chest], prizes);
    _walletUpdates->Publish();
}

std::vector<BankItem> UnseenPrizes::Take(const std::string& chest)
{
    const auto found = _prizes.extract(chest);
    return found ? found.mapped() : std::vector<BankItem>();
}

int64_t UnseenPrizes::AmountOf(std::string_view id) const
{
    int64_t amount = 0;
    for (const auto& [chest, prizes] : _prizes) amount += BankItemExtension::AmountOf(id, prizes);
    return amount;
}
