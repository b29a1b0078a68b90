#include "Server/Player/Documents.h"
#include "Engine/Base/ParseNumber.h"
#include "Framework/Storage/SavedDocuments.h"
#include <set>

namespace Server::Documents
{
constexpr size_t LargestDocument = 64 << 10;  // bytes; the game's own have a few thousand after years

bool Exists(std::string_view name)
{
    static const std::set<std::string, std::less<>> names = [] {
        std::set<std::string, std::less<>> ids;
        SavedDocuments::ForEach([&]<class Document>() { ids.insert(Document().StorageId()); });
        return ids;
    }();
    return names.contains(name);
}

static Json Load(Call& call, std::string_view name)
{
    std::string record =
        call.Db.Text("SELECT record FROM documents WHERE player = ?1 AND name = ?2", call.Player, name);
    return record.empty() ? Json() : Json::Parse(record);
}

static uint64_t ChangesOf(const Json& document) { return document["VersionNo"].AsBigWhole(); }

static bool CountsChanges(const Json& document)
{
    const Json& number = document["VersionNo"];
    return number.Type() == Json::Kind::BigWhole || (number.Type() == Json::Kind::Whole && number.AsWhole() >= 0);
}

static std::string AnswerWith(Json document)
{
    std::string version = std::to_string(ChangesOf(document));
    return Json(Json::Object{{"Value", std::move(document)}, {"Version", version}}).Text();
}

std::string Get(Call& call, std::string_view name) { return AnswerWith(Load(call, name)); }

std::string Set(Call& call, std::string_view name)
{
    const Json request = call.Read<Json>();
    const Json& document = request["Value"];
    if (!CountsChanges(document)) throw Refusal::BadInput("Value must be an object with a VersionNo of 0 or more");
    const std::string record = document.Text();
    if (record.size() > LargestDocument) throw Refusal(413, "the document is too large");

    Json stored = Load(call, name);
    const std::optional<uint64_t> basedOn = ParseNumber<uint64_t>(request["Version"].AsText());
    if (basedOn && *basedOn < ChangesOf(stored)) throw Refusal::Conflict("another device has changed the document");
    if (ChangesOf(document) < ChangesOf(stored)) return AnswerWith(std::move(stored));
    call.Db.Run("INSERT OR REPLACE INTO documents VALUES (?1, ?2, ?3)", call.Player, name, record);
    // Short, so that it is kept whole: a repeat must hear of the changes that were taken, not of what stands by then.
    return AnswerWith(Json::Object{{"VersionNo", document["VersionNo"]}});
}

// This outranks the changes that the player's other devices make before they hear of it, and so takes them along.
void Empty(Call& call, std::string_view name)
{
    constexpr uint64_t MostUnheard = 10'000;
    const uint64_t changes = ChangesOf(Load(call, name));
    const Json emptied = Json::Object{{"VersionNo", changes + std::min(MostUnheard, UINT64_MAX - changes)}};
    if (changes)
        call.Db.Run(
            "UPDATE documents SET record = ?3 WHERE player = ?1 AND name = ?2", call.Player, name, emptied.Text());
}
}  // namespace Server::Documents
