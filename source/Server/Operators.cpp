#include "Server/Operators.h"
#include "Server/Player/Players.h"

namespace Server::Operators
{
// Anybody may send a report, so the room they take is bounded.
constexpr size_t LongestReport = 16'000;
constexpr int64_t MostReportsKept = 10'000;

std::string GetVersion(Call& call, const WebAddress&)
{
    return Json(Json::Object{{"version", call.Settings.Version}, {"mandatory", call.Settings.IsVersionMandatory}})
        .Text();
}

std::string KeepReport(Call& call, const WebAddress& address)
{
    LimitLength(call.Payload, LongestReport, "the report");
    if (!call.Read<Json>().IsObject()) throw Refusal::BadInput("a report is a JSON object");
    const int64_t report = call.Db.Insert(
        "INSERT INTO reports (kind, body, received) VALUES (?1, ?2, ?3)", address.Segments[0], call.Payload, call.Now);
    call.Db.Run("DELETE FROM reports WHERE id <= ?1", report - MostReportsKept);
    return "{}";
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
