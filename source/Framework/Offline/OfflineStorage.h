#pragma once
#include "Framework/Offline/OfflineApi.h"
#include "Framework/Sync/IStorageApi.h"

class OfflineStorageSync;
class StorageApi;

// Writes the player's documents to the cache at once, and to the server when it can be reached.
//
// When the server refuses a write, the player has gone on with another device. Then the server's copy takes the place
// of this device's, and whatever the lost changes have paid or cost is taken back with them: the prizes wait again.
class OfflineStorage : public OfflineApi, public IStorageApi, public ITick
{
public:
    OfflineStorage(StorageApi& online, OfflineStorageSync& offlineSync,
        std::span<OnlineStorageObject* const> allObjects, std::vector<OfflineApi*> otherQueues);

    Task<Response> Set(StorageObject& document, bool send) override;
    Task<Response> Get(StorageObject& document) override;
    void Tick() override;

private:
    // A document as an earlier run left it in the queue. It is sent as it stands; the live one is not consulted.
    class RestoredDocument : public StorageObject
    {
    public:
        void Take(std::string storageId, std::string basedOn, const Json& content);
        std::string StorageId() const override { return _storageId; }
        void Fields(FieldList& f) override;

    private:
        std::string _storageId;
        OrderedMap<std::string, Json> _members;
    };

    std::string SaveKey() const override { return "StorageRequests"; }
    void QueueRead() override;
    ptrdiff_t CountWrites(const std::string& type);
    void Restore(const PendingOfflineRequest& request, StorageObject& live);

    Task<Response> SendRequestToServer(PendingOfflineRequest request) override;
    Task<Response> SendRestored(PendingOfflineRequest request, StorageObject& document);
    Task<Response> Write(StorageObject& content, StorageObject& document, RequestStamp stamp);
    Task<Response> GiveWay(StorageObject& document, std::string basedOn, Response refusal);

    StorageApi& _online;
    OfflineStorageSync& _offlineSync;
    OrderedMap<std::string, StorageObject*> _documents;  // by their classes
    std::vector<OfflineApi*> _otherQueues;
    RestoredDocument _restored;  // one is enough: one request is sent at a time
};
