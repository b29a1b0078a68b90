#include "Server/Player/Wallets.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/WalletRules.h"
#include "Framework/Time/IOnlineTime.h"
#include "Server/Social/Members.h"
#include <algorithm>

namespace Server
{
constexpr size_t MostItemsInOneChange = 200, LongestItemId = 64, LargestWallet = 32 << 10;

// The time of a request that has waited counts for its sender's wallet alone.
static int64_t TimeFor(const Call& call, PlayerId player) { return player == call.Player ? call.MadeAt() : call.Now; }

// Such a request is older than what another device has done since, and brings no hearts of its own. Only a clock that
// was set back makes time begin anew.
static int64_t RefillTime(const Call& call, PlayerId player, const UserWallet& wallet)
{
    const int64_t asked = TimeFor(call, player);
    const int64_t last = WalletRules::LastPass(wallet, call.Defs.Bank);
    return last > call.Now + IOnlineTime::Tolerance ? asked : std::max(asked, last);
}

StoredWallet::StoredWallet(Call& call, PlayerId player) : _call(call), _player(player)
{
    FromJson<UserWallet>(*this, std::string_view(call.Db.Text("SELECT record FROM wallets WHERE player = ?1", player)));
    const Times timers = NextAutoSourceTimes();
    WalletRules::RefillAll(*this, call.Defs.Bank, RefillTime(call, player, *this));
    _level = (*this)[BankId::Level];
    _crowns = (*this)[BankId::Crown];

    // A timer comes closer only after the clock was set back. The game goes on from the one that it is told now.
    auto hasComeCloser = [&](const auto& timer) { return GetNextAutoSourceTime(*this, timer.first) < timer.second; };
    if (std::ranges::any_of(timers, hasComeCloser)) Save();
}

void StoredWallet::Save()
{
    std::string record = ToJson<UserWallet>(*this);
    if (record.size() > LargestWallet) throw Refusal::BadInput("the wallet would hold too many kinds of things");
    _call.Db.Run("UPDATE wallets SET record = ?2 WHERE player = ?1", _player, record);

    int32_t level = (*this)[BankId::Level], crowns = (*this)[BankId::Crown];
    if (level == _level && crowns == _crowns) return;
    _level = level;
    _crowns = crowns;
    _call.Db.Run("UPDATE players SET level = ?2, crowns = ?3 WHERE id = ?1", _player, level, crowns);
    if (TeamId team = Members::Of(_call, _player).Team) Members::Recount(_call, team);
}

void Wallets::Create(Call& call, PlayerId player)
{
    UserWallet wallet;
    wallet.InitializeWallet(call.Defs.Bank, call.Now);
    call.Db.Run("INSERT INTO wallets VALUES (?1, ?2)", player, ToJson(wallet));
}

BankItemsDTO Wallets::ReadItems(const Call& call)
{
    auto items = call.Read<BankItemsDTO>();
    if (items.Items.size() > MostItemsInOneChange) throw Refusal::BadInput("too many items");
    for (const BankItem& item : items.Items) LimitLength(item.Id, LongestItemId, "the id of an item");
    return items;
}

// Two devices may claim the same gift while neither hears of the other.
static std::vector<BankItem> ReadChange(Call& call)
{
    BankItemsDTO change = Wallets::ReadItems(call);
    const std::optional<BankItem>& condition = change.Condition;
    if (condition && StoredWallet(call, call.Player)[condition->Id] != condition->Value)
        throw Refusal::Conflict("another device has changed the amount on which this depends");
    return std::move(change.Items);
}

void Wallets::Grant(Call& call, PlayerId player, const std::vector<BankItem>& items)
{
    if (items.empty()) return;
    StoredWallet wallet(call, player);
    WalletRules::Source(wallet, call.Defs.Bank, items, TimeFor(call, player));
    wallet.Save();
}

void Wallets::Take(Call& call, PlayerId player, const std::vector<BankItem>& items)
{
    StoredWallet wallet(call, player);
    try
    {
        WalletRules::Sink(wallet, call.Defs.Bank, items, TimeFor(call, player));
    }
    catch (const RuleViolation& violation)
    {
        throw Refusal::Conflict(violation.what(), "FaultNotEnough");
    }
    wallet.Save();
}

std::string Wallets::Get(Call& call) { return ToJson<UserWallet>(StoredWallet(call, call.Player)); }

std::string Wallets::Source(Call& call)
{
    Grant(call, call.Player, ReadChange(call));
    return {};
}

std::string Wallets::Sink(Call& call)
{
    Take(call, call.Player, ReadChange(call));
    return {};
}
}  // namespace Server
