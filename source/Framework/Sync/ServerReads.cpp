#include "Framework/Sync/ServerReads.h"
#include "Engine/Base/Log.h"

namespace
{
// The "Value" of an answer, if there is anything in it.
const Json* ContentOf(const ServerReads::Answer& answer)
{
    const auto& members = answer.Result.AdditionalData;
    if (members.empty()) return nullptr;
    auto value = members.find("Value");
    if (value == members.end())
    {
        Log::Error("Value was not found in definition response. Response:\n {0}", answer.RawResponse);
        return nullptr;
    }
    return value->second.Members().empty() && value->second.Items().empty() ? nullptr : &value->second;
}

void PopulateDefinition(const ServerReads::Answer& answer, DefinitionObject& definition)
{
    if (answer.RawResponse.empty()) return;
    if (const Json* content = ContentOf(answer)) FromJson(definition, *content);
    definition.Version = answer.Result.Version.value_or("");
}

// What only the server changes is taken whatever its number: a copy that counted as newer would be sent back for ever.
void TakeIfNewer(const Json& content, StorageObject& document)
{
    if (!content.IsObject()) throw BadData("an object is needed");
    const Json* versionNo = content.Find("VersionNo");
    if (!versionNo) return;
    const auto serverVersion = FromJson<uint64_t>(*versionNo);
    if (document.VersionNo < serverVersion || document.IsServersAlone())
    {
        const bool isEmptied = content.Members().size() == 1;  // on another device, where the player has started over
        if (isEmptied) document.Clear();
        return FromJson(document, content);
    }
    if (serverVersion < document.VersionNo) document.HasUnsent = true;
    Log::Info("Skip Server Storage for: {0} | ServerVersion: {1} ClientVersion: {2}", document.GetRPC(), serverVersion,
        document.VersionNo);
}

// While changes wait for the server, it is the answer to their write that tells whose copy stays. That of a document
// whose file was damaged is not there yet.
void PopulateStorage(const ServerReads::Answer& answer, StorageObject& document)
{
    if (answer.RawResponse.empty() || (document.HasUnsent && document.VersionNo > 0)) return;
    try
    {
        if (const Json* content = ContentOf(answer)) TakeIfNewer(*content, document);
    }
    catch (const BadData& error)
    {
        Log::Error("Cannot Parse VersionNo: {0}", error.what());
    }
    document.Version = answer.Result.Version.value_or("");
}

void PopulateNormal(const ServerReads::Answer& answer, OnlineStorageObject& object)
{
    if (answer.Result.AdditionalData.empty()) return object.Clear();
    Json content;
    for (const auto& [name, value] : answer.Result.AdditionalData) content.Members().push_back({name, value});
    try
    {
        FromJson(object, content);
    }
    catch (const BadData&)
    {
        Log::Error("Failed to populate object {0}. Json: {1}", ShortTypeName(typeid(object)), content.Text());
    }
}
}  // namespace

Response ServerReads::CheckReadable(const OnlineStorageObject& object)
{
    if (!object.GetRPC().empty()) return Response::Success();
    return Response::Error(ResponseException(Format("Object {0} does not have GetRPC", ShortTypeName(typeid(object)))));
}

void ServerReads::Populate(const Answer& answer, OnlineStorageObject& object)
{
    if (auto* definition = dynamic_cast<DefinitionObject*>(&object)) PopulateDefinition(answer, *definition);
    else if (auto* document = dynamic_cast<StorageObject*>(&object)) PopulateStorage(answer, *document);
    else PopulateNormal(answer, object);
}
