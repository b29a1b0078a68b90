#include "Server/Operators.h"
#include "Server/Calls/Visitors.h"
#include "Server/Player/Players.h"

namespace Server::Operators
{
// Anybody may send a report, so the room they take is bounded.
constexpr size_t LargestReport = 16'000;    // bytes
constexpr int64_t MostReportsKept = 2'000;  // of each kind: what players write outlasts a flood of the others
constexpr int64_t MostMessagesPerHour = 10;

std::string GetVersion(Call& call, const WebAddress&)
{
    return Json(Json::Object{{"version", call.Settings.Version}, {"mandatory", call.Settings.IsVersionMandatory}})
        .Text();
}

std::string KeepReport(Call& call, const WebAddress& address)
{
    if (call.Payload.size() > LargestReport) throw Refusal::BadInput("the report is too long", "FaultTooLong");
    if (!call.Read<Json>().IsObject()) throw Refusal::BadInput("a report is a JSON object");
    const std::string& kind = address.Segments[0];
    call.Db.Run("INSERT INTO reports (kind, body, received) VALUES (?1, ?2, ?3)", kind, call.Payload, call.Now);
    call.Db.Run("DELETE FROM reports WHERE kind = ?1 AND id <="
                " (SELECT id FROM reports WHERE kind = ?1 ORDER BY id DESC LIMIT 1 OFFSET ?2)",
        kind, MostReportsKept);
    return "{}";
}

std::string KeepMessage(Call& call, const WebAddress& address)
{
    LimitPerHour(call, "messages", MostMessagesPerHour);
    return KeepReport(call, address);
}

std::string GetTableRecords(Call& call, const WebAddress& address)
{
    if (address.Segments[3] != call.Settings.TableId) throw Refusal::NotFound("there is no such table");
    std::string filter = address.ValueOf("where");
    Json::List records;
    int number = 0;
    for (const auto& [name, config] : call.Settings.Table.Members())
    {
        ++number;
        if (!filter.empty() && filter != "(Class,eq," + name + ")") continue;
        // A configuration is authored as JSON and travels as the text of that.
        Json text = config.IsNull() ? Json() : Json(config.Text());
        records.push_back(Json::Object{{"Id", number}, {"Class", name}, {"Config", text}});
    }
    return Json(Json::Object{{"list", records}}).Text();
}

// Nothing that the visitor has sent gets into the page: the name is the one that this server gave the player.
std::string GetInvitePage(Call& call, const WebAddress& address)
{
    const PlayerId inviter = Players::WithUsername(call, address.ValueOf("addfriend"));
    constexpr std::string_view Place = "{inviter}";
    std::string page = call.Settings.InvitePage;
    for (size_t at; (at = page.find(Place)) != page.npos;)
        page.replace(at, Place.size(), Players::UsernameOf(call, inviter));
    return page;
}
}  // namespace Server::Operators
