#include "Server/Player/Bundles.h"
#include "Engine/Data/Random.h"
#include "Framework/Bank/UserBundleList.h"
#include "Server/Player/Wallets.h"
#include <algorithm>

namespace Server::Bundles
{
constexpr int64_t MostOfOnePlayer = 100;

static UserBundle Load(Call& call, std::string_view id)
{
    std::string record =
        call.Db.Text("SELECT record FROM bundles WHERE id = ?1 AND player = ?2", Ids::Bundle.Parse(id), call.Player);
    if (record.empty()) throw Refusal::NotFound("the caller has no such bundle");
    return FromJson<UserBundle>(std::string_view(record));
}

static std::string Save(Call& call, const UserBundle& bundle)
{
    call.Db.Run("UPDATE bundles SET record = ?2 WHERE id = ?1", Ids::Bundle.Parse(bundle.Id), ToJson(bundle));
    return {};
}

// One of the possible contents by its weight, in an amount within its range.
static SDictionary<std::string, int64_t> Roll(const BundleDef& def, Random random)
{
    int weights = 0;
    for (const BundleContent& content : def.Contents) weights += content.Possibility;
    int drawn = random.Next(0, weights);
    for (const BundleContent& content : def.Contents)
        if ((drawn -= content.Possibility) < 0)
            return {{content.Id, random.Next(content.LowerRange, content.UpperRange + 1)}};
    return {};
}

std::string GetAll(Call& call)
{
    UserBundleList list;
    for (Rows rows = call.Db.Query("SELECT record FROM bundles WHERE player = ?1", call.Player); rows.Next();)
        list.Add(FromJson<UserBundle>(std::string_view(rows.Text(0))));
    return ToJson(list);
}

std::string Source(Call& call)
{
    auto found = call.Defs.Bank.Bundles.find(call.Read<BundleSourceDTO>().BundleId);
    if (found == call.Defs.Bank.Bundles.end()) throw Refusal::NotFound("there is no such kind of bundle");
    if (call.Db.Number("SELECT count(*) FROM bundles WHERE player = ?1", call.Player) >= MostOfOnePlayer)
        throw Refusal::Conflict("the caller has too many bundles");

    const BundleDef& def = found->second;
    int64_t row = call.Db.Insert("INSERT INTO bundles (player, record) VALUES (?1, '')", call.Player);
    Save(call, {Ids::Bundle(row), def.Id, def.UnlockDuration, 0, Roll(def, Random(Scramble(row, call.Now)))});
    return Json(Ids::Bundle(row)).Text();
}

std::string Activate(Call& call)
{
    UserBundle bundle = Load(call, call.Payload);
    if (!bundle.UnlockTs) bundle.UnlockTs = call.Now + bundle.UnlockDuration;
    return Save(call, bundle);
}

std::string ReduceTime(Call& call)
{
    auto request = call.Read<ReduceTimeDTO>();
    UserBundle bundle = Load(call, request.BundleId);
    if (request.ReduceTime < 0) throw Refusal::BadInput("the time must not be negative");
    if (!bundle.UnlockTs) throw Refusal::Conflict("the bundle is not activated");
    bundle.UnlockTs = std::max(call.Now, bundle.UnlockTs - request.ReduceTime);
    return Save(call, bundle);
}

std::string Open(Call& call)
{
    UserBundle bundle = Load(call, call.Payload);
    if (bundle.UnlockDuration && (!bundle.UnlockTs || bundle.UnlockTs > call.Now))
        throw Refusal::Conflict("the bundle is still locked");
    return ForceOpen(call);
}

std::string ForceOpen(Call& call)
{
    std::vector<BankItem> contents;
    for (UserBundle bundle = Load(call, call.Payload); const auto& [id, amount] : bundle.Contents)
        contents.push_back({id, int32_t(amount)});
    Wallets::Grant(call, call.Player, contents);
    call.Db.Run("DELETE FROM bundles WHERE id = ?1", Ids::Bundle.Parse(call.Payload));
    return {};
}
}  // namespace Server::Bundles
