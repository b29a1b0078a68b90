/*
 * Stores what teammates send as rows that wait for their receiver, and moves a row's item into the
 * wallet when it is claimed. Give tells the receiver's game at once, but the row is what lasts, so
 * an item whose message is missed still shows up in Get.
 */
#include "Server/Social/Inventory.h"
#include "Server/Player/Players.h"
#include "Server/Player/Wallets.h"
#include "Server/Social/Notifications.h"

namespace Server::Inventory
{
static UserInventoryItem Load(Call& call, PlayerId owner, int64_t gift)
{
    Rows row = call.Db.Query(
        "SELECT currency, amount, sender, created FROM inventory WHERE id = ?1 AND player = ?2", gift, owner);
    // Also the answer for an item that belongs to somebody else.
    if (!row.Next()) throw Refusal::NotFound("the caller has no such item");
    return {Ids::Gift(gift), {row.Text(0), row.Int(1)}, Ids::Player(row.Number(2)),
        Players::ShownNameOf(call, row.Number(2)), row.Number(3)};
}

std::string Get(Call& call)
{
    UserInventory inventory;
    for (int64_t gift : call.Db.Numbers("SELECT id FROM inventory WHERE player = ?1 ORDER BY id", call.Player))
        inventory.Items.Add(Ids::Gift(gift), Load(call, call.Player, gift));
    return ToJson(inventory);
}

std::string Claim(Call& call)
{
    int64_t gift = Ids::Gift.Parse(call.Payload);
    // Load refuses when the row is missing or not the caller's, so a second claim pays nothing,
    // and the deletion below needs only the id.
    Wallets::Grant(call, call.Player, {Load(call, call.Player, gift).CurrencyItem});
    call.Db.Run("DELETE FROM inventory WHERE id = ?1", gift);
    return {};
}

void Give(Call& call, PlayerId receiver, const BankItem& item)
{
    int64_t gift =
        call.Db.Insert("INSERT INTO inventory (player, currency, amount, sender, created) VALUES (?1, ?2, ?3, ?4, ?5)",
            receiver, item.Id, item.Value, call.Player, call.Now);
    std::string content = R"({"items":[)" + ToJson(Load(call, receiver, gift)) + "]}";
    Notifications::Send(call, receiver, {.Code = ServerNotificationCode::InventoryUpdated, .Content = content});
}

int64_t Count(Call& call, PlayerId player)
{
    return call.Db.Number("SELECT count(*) FROM inventory WHERE player = ?1", player);
}
}  // namespace Server::Inventory
