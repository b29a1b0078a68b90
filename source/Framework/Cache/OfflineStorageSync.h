#pragma once
#include "Engine/Services/Service.h"
#include "Engine/Services/Topic.h"
#include "Framework/Cache/ObjectCache.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Sync/IStorageSync.h"
#include "Framework/Utility/FrameSaver.h"
#include <map>

class OnlineStorageSync;

// Reads storage objects from the device first. The server is asked when there is no file, and in the background for
// definitions, for objects that ignore the cache, and for the player's documents, of which another device may have
// written a newer copy. Changes reach the server through the request queues, never from here.
//
// All saves of a frame are made together, before the frame is drawn: what the player has seen is on the disk.
class OfflineStorageSync : public Object, public IStorageSync, public IDispose
{
public:
    OfflineStorageSync(OnlineStorageSync& onlineSync, ObjectCache& cache, Topic<SaveOfflineData>& saveOfflineData,
        std::vector<OnlineStorageObject*> allObjects);

    // It succeeds also when the server does not answer, and the object's State tells more. Only an object that the game
    // cannot do without, and whose file is damaged, fails then.
    Task<Response> Get(OnlineStorageObject& object) override;
    Task<Response> OnlineGet(OnlineStorageObject& object) override;
    Task<> Save(OnlineStorageObject& object) override;  // nothing for an object that never went through Get
    Task<Response> DevSet(DefinitionObject& definition, std::string auth) override;
    Task<Response> DevGet(DefinitionObject& definition) override;

    Task<> SaveAll();
    bool HasSaveFailed() const { return _saver.HasFailed(); }  // it is tried again until the disk takes it
    bool IsAllSaved() const { return _saver.IsAllSaved(); }
    void DeleteCache();  // for another account
    void Dispose() override;

private:
    struct Entry
    {
        Ref<OnlineStorageObject> Data;
        std::string TypeName;
        std::string FreshText;  // before anything was read
        std::string SavedText;  // of its file
        bool IsRead = false;    // it holds the player's data, and not a placeholder for them
        bool IsSaveWanted = false;
        bool IsSettled = false;  // a definition whose file is up to date: only a read from the server changes it
        Task<> ServerRead;
    };

    Entry& Track(OnlineStorageObject& object);
    bool ReadFromFile(Entry& entry);
    Task<> ReadFromServer(OnlineStorageObject& object);

    void WantAllSaved();
    bool SaveWanted();
    bool NeedsWriting(const Entry& entry, const std::string& text) const;

    OnlineStorageSync& _onlineSync;
    ObjectCache& _cache;
    std::vector<OnlineStorageObject*> _allObjects;
    std::map<const OnlineStorageObject*, Entry> _loadedObjects;
    FrameSaver _saver;
};
