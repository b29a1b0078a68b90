#include "Framework/Offline/OfflineStorage.h"
#include "Engine/Base/ParseNumber.h"
#include "Framework/Cache/OfflineStorageSync.h"
#include "Framework/Sync/StorageApi.h"

namespace
{
// Of one document. Every write holds all of it and is stored anew with each later one: without a bound, an hour on the
// merge board with no server would make each move save megabytes. The last, which has yet to leave, takes what follows.
constexpr ptrdiff_t MostWritesQueued = 4;

// The queue stores records with the names of their classes, which are none of the server's business.
Json WithoutTypeNames(const Json& value)
{
    if (const Json* items = value.Find("$values")) return WithoutTypeNames(*items);
    Json plain = value.IsList() ? Json(Json::List()) : value.IsObject() ? Json(Json::Object()) : value;
    for (const Json& item : value.Items()) plain.Add(WithoutTypeNames(item));
    for (const auto& [name, member] : value.Members())
        if (name != "$type") plain.Members().push_back({name, WithoutTypeNames(member)});
    return plain;
}
}  // namespace

OfflineStorage::OfflineStorage(StorageApi& online, OfflineStorageSync& offlineSync,
    std::span<OnlineStorageObject* const> allObjects, std::vector<OfflineApi*> otherQueues)
    : _online(online), _offlineSync(offlineSync), _otherQueues(std::move(otherQueues))
{
    for (OnlineStorageObject* object : allObjects)
        if (auto* document = dynamic_cast<StorageObject*>(object))
            _documents.emplace(ShortTypeName(typeid(*document)), document);
}

ptrdiff_t OfflineStorage::CountWrites(const std::string& type)
{
    return std::ranges::count(PendingRequests(), type, &PendingOfflineRequest::Type);
}

// ---- changes ----

Task<Response> OfflineStorage::Set(StorageObject& document, bool send)
{
    document.SetVersionNo();
    if (send)
    {
        document.HasUnsent = true;
        const auto isWriteOfIt = [&](const PendingOfflineRequest& request) { return request.Document == &document; };
        if (std::ranges::count_if(PendingRequests(), isWriteOfIt) < MostWritesQueued)
            Enqueue({.Func = "Set", .Type = ShortTypeName(typeid(document)), .Document = document});
        else Save();
    }
    co_await _offlineSync.Save(document);
    if (_offlineSync.HasSaveFailed()) co_return Response::Error(ResponseException("The disk takes no file"));
    co_return Response::Success();
}

Task<Response> OfflineStorage::Get(StorageObject& document) { return _offlineSync.Get(document); }

// A read may find that the server has lost changes, or has never heard of them.
void OfflineStorage::Tick()
{
    for (auto& [type, document] : _documents)
        if (document->HasUnsent && CountWrites(type) == 0) Set(*document, true).Forget();
}

// ---- writes of an earlier run ----

// They are held to the same number, and all go with the content that was stored last.
void OfflineStorage::QueueRead()
{
    for (auto& [type, document] : _documents) document->HasUnsent = false;
    const std::vector<PendingOfflineRequest> stored = std::exchange(PendingRequests(), {});
    for (const PendingOfflineRequest& request : stored)
    {
        if (StorageObject* document = _documents.Or(request.Type, nullptr); document && !document->HasUnsent)
        {
            document->HasUnsent = true;
            document->Version = request.BasedOn;
        }
        if (CountWrites(request.Type) < MostWritesQueued) PendingRequests().push_back(request);
        for (PendingOfflineRequest& write : PendingRequests())
            if (write.Type == request.Type) write.DTO = request.DTO;
    }
}

void OfflineStorage::RestoredDocument::Take(std::string storageId, std::string basedOn, const Json& content)
{
    _storageId = std::move(storageId);
    Version = std::move(basedOn);
    VersionNo = 0;
    FromJson(*this, content);
}

void OfflineStorage::RestoredDocument::Fields(FieldList& f)
{
    StorageObject::Fields(f);
    f.Rest(_members);
}

void OfflineStorage::Restore(const PendingOfflineRequest& request, StorageObject& live)
{
    try
    {
        const Json content = WithoutTypeNames(request.DTO);
        _restored.Take(live.StorageId(), request.BasedOn, content);
        if (live.VersionNo < _restored.VersionNo) FromJson(live, content);  // its file was damaged
    }
    catch (const BadData& error)
    {
        throw UnsendableRequest(error.what());
    }
}

// ---- sending ----

Task<Response> OfflineStorage::SendRequestToServer(PendingOfflineRequest request)
{
    StorageObject* document = _documents.Or(request.Type, nullptr);
    if (!document) throw UnsendableRequest("there is no document of the class " + request.Type);
    if (request.Func == "Get") return _online.Get(*document);
    if (request.Func != "Set") FailUnknown(request);
    return request.IsRestored ? SendRestored(request, *document) : Write(*document, *document, request.Stamp);
}

Task<Response> OfflineStorage::SendRestored(PendingOfflineRequest request, StorageObject& document)
{
    Restore(request, document);
    Response response = co_await Write(_restored, document, request.Stamp);
    if (!response.IsSuccessful()) co_return response;

    document.OutdateReads();
    document.Version = _restored.Version;
    document.HasUnsent = _restored.HasUnsent || document.VersionNo > _restored.VersionNo;
    for (PendingOfflineRequest& next : PendingRequests())
        if (next.Type == request.Type) next.BasedOn = document.Version;
    co_return response;
}

Task<Response> OfflineStorage::Write(StorageObject& content, StorageObject& document, RequestStamp stamp)
{
    Response response = co_await Caught(_online.Write(content, std::move(stamp)));
    if (StorageApi::IsOutdated(response)) co_return co_await GiveWay(document, content.Version, response);
    if (response.IsFault()) document.HasUnsent = false;  // it would be refused again
    co_return response;
}

Task<Response> OfflineStorage::GiveWay(StorageObject& document, std::string basedOn, Response refusal)
{
    const uint64_t lastKept = ParseNumber<uint64_t>(basedOn).value_or(0);
    const std::function<void()> dropChanges = [this, &document, lastKept] {
        const std::string type = ShortTypeName(typeid(document));
        std::erase_if(PendingRequests(), [&](const PendingOfflineRequest& request) { return request.Type == type; });
        for (OfflineApi* queue : _otherQueues) queue->DropRecordedIn(document.StorageId(), lastKept);
    };
    const Response taken = co_await _online.TakeServersCopy(document, dropChanges);
    co_return taken.IsSuccessful() ? refusal : taken;  // else the write stays in the queue, and is refused again
}
