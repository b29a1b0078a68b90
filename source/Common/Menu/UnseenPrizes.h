#pragma once
#include "Engine/Base/Object.h"
#include "Engine/Services/Service.h"
#include "Engine/Services/Topic.h"
#include "Framework/Bank/BankItem.h"

#include <map>

struct DoneOnlineObjectLoad;
struct DoneWalletUpdate;

// Prizes that were granted while nothing could show them, such as those of an event that ended during a level. They
// wait here for the menu to open their chests. Until then the counters leave them out.
class UnseenPrizes : public Object
{
public:
    UnseenPrizes();

    void Add(const std::string& chest, const std::vector<BankItem>& prizes);
    std::vector<BankItem> Take(const std::string& chest);  // whoever shows them makes a PrizesToCome at once
    int64_t AmountOf(std::string_view id) const;

private:
    Service<Topic<DoneWalletUpdate>> _walletUpdates;
    Service<Topic<DoneOnlineObjectLoad>> _loaded;
    std::map<std::string, std::vector<BankItem>> _prizes;  // by chest
};
