#include "Framework/Offline/OfflineStorage.h"
#include "Framework/Cache/OfflineStorageSync.h"
#include "Framework/Sync/StorageApi.h"

// The queue stores records with the names of their classes, which are none of the server's business.
static Json WithoutTypeNames(const Json& value)
{
    if (const Json* items = value.Find("$values")) return WithoutTypeNames(*items);
    Json plain = value.IsList() ? Json(Json::List()) : value.IsObject() ? Json(Json::Object()) : value;
    for (const Json& item : value.Items()) plain.Add(WithoutTypeNames(item));
    for (const auto& [name, member] : value.Members())
        if (name != "$type") plain.Members().push_back({name, WithoutTypeNames(member)});
    return plain;
}

void OfflineStorage::RestoredDocument::Take(std::string storageId, const Json& content)
{
    _storageId = std::move(storageId);
    VersionNo = 0;
    FromJson(*this, WithoutTypeNames(content));
}

void OfflineStorage::RestoredDocument::Fields(FieldList& f)
{
    StorageObject::Fields(f);
    f.Rest(_members);
}

Task<Response> OfflineStorage::Set(StorageObject& document, bool send)
{
    document.SetVersionNo();
    if (send)
    {
        // Every write holds the whole document and is stored anew with each later one. Without a bound, an hour on the
        // merge board with no server would make each move save megabytes.
        constexpr ptrdiff_t MostWritesQueued = 4;
        const std::string type = ShortTypeName(typeid(document));
        DropAllButLatest(type, MostWritesQueued - 1);
        Enqueue({.Func = "Set", .Type = type, .Document = document});
    }
    co_await _offlineSync.Save(document);
    if (_offlineSync.HasSaveFailed()) co_return Response::Error(ResponseException("The disk takes no file"));
    co_return Response::Success();
}

Task<Response> OfflineStorage::Get(StorageObject& document) { return _offlineSync.Get(document); }

Task<Response> OfflineStorage::SendRequestToServer(PendingOfflineRequest request)
{
    if (request.Func == "Set") return _online.Write(DocumentOf(request), request.Stamp);
    if (request.Func == "Get") return _online.Get(DocumentOf(request));
    FailUnknown(request);
}

StorageObject& OfflineStorage::DocumentOf(const PendingOfflineRequest& request)
{
    if (request.Document) return *request.Document;
    for (OnlineStorageObject* object : _allObjects)
    {
        auto* document = dynamic_cast<StorageObject*>(object);
        if (!document || ShortTypeName(typeid(*document)) != request.Type) continue;
        try
        {
            _restored.Take(document->StorageId(), request.DTO);
            return _restored;
        }
        catch (const BadData& error)
        {
            throw UnsendableRequest(error.what());
        }
    }
    throw UnsendableRequest("there is no document of the class " + request.Type);
}
