#pragma once
#include "Framework/Offline/OfflineApi.h"
#include "Framework/Sync/IStorageApi.h"

class OfflineStorageSync;
class StorageApi;

// Writes the player's documents to the cache at once, and to the server when it can be reached.
class OfflineStorage : public OfflineApi, public IStorageApi
{
public:
    OfflineStorage(StorageApi& online, OfflineStorageSync& offlineSync, std::vector<OnlineStorageObject*> allObjects)
        : _online(online), _offlineSync(offlineSync), _allObjects(std::move(allObjects))
    {}

    Task<Response> Set(StorageObject& document, bool send) override;
    Task<Response> Get(StorageObject& document) override;

private:
    // A document as an earlier run left it in the queue. It is sent as it stands; the live one is not consulted.
    class RestoredDocument : public StorageObject
    {
    public:
        void Take(std::string storageId, const Json& content);
        std::string StorageId() const override { return _storageId; }
        void Fields(FieldList& f) override;

    private:
        std::string _storageId;
        OrderedMap<std::string, Json> _members;
    };

    std::string SaveKey() const override { return "StorageRequests"; }
    Task<Response> SendRequestToServer(PendingOfflineRequest request) override;
    StorageObject& DocumentOf(const PendingOfflineRequest& request);

    StorageApi& _online;
    OfflineStorageSync& _offlineSync;
    std::vector<OnlineStorageObject*> _allObjects;
    RestoredDocument _restored;  // one is enough: one request is sent at a time
};
