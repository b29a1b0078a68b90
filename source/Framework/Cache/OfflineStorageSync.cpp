#include "Framework/Cache/OfflineStorageSync.h"
#include "Engine/Data/Fields.h"
#include "Engine/Tasks/Waits.h"
#include "Framework/Sync/OnlineStorageSync.h"

OfflineStorageSync::OfflineStorageSync(OnlineStorageSync& onlineSync, ObjectCache& cache,
    Topic<SaveOfflineData>& saveOfflineData, std::vector<OnlineStorageObject*> allObjects)
    : _onlineSync(onlineSync), _cache(cache), _allObjects(std::move(allObjects)),
      _saver([this] { return SaveWanted(); })
{
    saveOfflineData.Subscribe(Life(), [this](const SaveOfflineData&) { SaveAll().Forget(); });
}

Task<Response> OfflineStorageSync::OnlineGet(OnlineStorageObject& object)
{
    if (!object.OnlineGet()) Track(object).IsSettled = false;  // the next save must keep what such a read brings
    return _onlineSync.Get(object);
}
Task<Response> OfflineStorageSync::DevGet(DefinitionObject& definition) { return _onlineSync.DevGet(definition); }

Task<Response> OfflineStorageSync::DevSet(DefinitionObject& definition, std::string auth)
{
    return _onlineSync.DevSet(definition, std::move(auth));
}

// ---- reading ----

Task<Response> OfflineStorageSync::Get(OnlineStorageObject& object)
{
    if (object.OnlineGet()) co_return co_await OnlineGet(object);
    Entry& entry = Track(object);
    if (entry.IsRead && !object.IgnoreCache())
    {
        object.State = OnlineObjectState::Loaded;
        co_return Response::Success();
    }

    object.State = OnlineObjectState::Loading;
    co_await NextFrame(Life());
    const bool hasFile = ReadFromFile(entry);
    const bool isDocument = dynamic_cast<StorageObject*>(&object);
    if (hasFile && !object.IgnoreCache() && !isDocument && !dynamic_cast<DefinitionObject*>(&object))
    {
        object.State = OnlineObjectState::Loaded;
        Log::Info("Not synchronizing {0} with server because local cache exists. False", entry.TypeName);
        co_return Response::Success();
    }
    if (!entry.ServerRead.IsPending()) entry.ServerRead = ReadFromServer(object);
    if (hasFile && isDocument)
        object.State = OnlineObjectState::Loaded;  // the server's copy counts only when it is newer
    if (hasFile || !object.SyncGet()) co_return Response::Success();

    co_await entry.ServerRead;
    // Going on without a wallet whose file or keys are damaged would put its player back to the first level.
    const bool isLost = !entry.IsRead && !object.IgnoreCache() && _cache.WasSaved(entry.TypeName);
    co_return isLost ? Response::OfflineError() : Response::Success();
}

OfflineStorageSync::Entry& OfflineStorageSync::Track(OnlineStorageObject& object)
{
    Entry& entry = _loadedObjects[&object];
    if (!entry.Data) entry = {.Data = object, .TypeName = ShortTypeName(typeid(object)), .FreshText = ToJson(object)};
    return entry;
}

// A file that does not fit its object counts as none, so that the server's copy takes its place.
bool OfflineStorageSync::ReadFromFile(Entry& entry)
{
    std::string text = _cache.ReadFile(entry.TypeName);
    if (text.empty()) return false;
    try
    {
        if (text != entry.SavedText) FromJson(*entry.Data, text);  // else the object is as new as its file, or newer
    }
    catch (const BadData& error)
    {
        Log::Error(error.what());
        return false;
    }
    entry.SavedText = std::move(text);
    entry.IsRead = true;
    return true;
}

Task<> OfflineStorageSync::ReadFromServer(OnlineStorageObject& object)
{
    try
    {
        if (!(co_await _onlineSync.Get(object)).IsSuccessful())
        {
            Log::Info("Failed to sync with the server");
            co_return;
        }
    }
    catch (const std::exception& error)
    {
        Log::Error(error.what());
        co_return;
    }
    Track(object).IsRead = true;
    Save(object).Forget();
}

// ---- writing ----

Task<> OfflineStorageSync::Save(OnlineStorageObject& object)
{
    auto found = _loadedObjects.find(&object);
    if (found == _loadedObjects.end()) return {};
    found->second.IsSaveWanted = true;
    return _saver.SaveSoon();
}

Task<> OfflineStorageSync::SaveAll()
{
    Log::Info("Saving all storage objects");
    WantAllSaved();
    return _saver.SaveSoon();
}

void OfflineStorageSync::WantAllSaved()
{
    for (const OnlineStorageObject* object : _allObjects)
        if (auto found = _loadedObjects.find(object); found != _loadedObjects.end() && !found->second.IsSettled)
            found->second.IsSaveWanted = true;
}

bool OfflineStorageSync::SaveWanted()
{
    if (_saver.HasFailed()) WantAllSaved();  // what has changed since then belongs to the same state
    std::vector<ObjectCache::File> files;
    std::vector<Entry*> written;
    try
    {
        for (auto& [object, entry] : _loadedObjects)
        {
            if (!entry.IsSaveWanted || !entry.Data) continue;
            std::string text = ToJson(*entry.Data);
            entry.IsSaveWanted = NeedsWriting(entry, text);
            entry.IsSettled = !entry.IsSaveWanted && dynamic_cast<const DefinitionObject*>(object) &&
                              object->State != OnlineObjectState::Loading;
            if (!entry.IsSaveWanted) continue;
            files.push_back({entry.TypeName, std::move(text)});
            written.push_back(&entry);
        }
        _cache.SaveFiles(files);
    }
    catch (const std::exception& error)
    {
        if (!_saver.HasFailed()) Log::Error(error.what());  // once, however often it is tried again
        return false;
    }
    for (size_t i = 0; i < files.size(); ++i)
    {
        written[i]->SavedText = files[i].Text;  // a copy uses the memory of the old text again
        written[i]->IsRead = true;
        written[i]->IsSaveWanted = false;
    }
    return true;
}

// An object that was neither read nor changed gets no file, which would stand for good in place of the server's copy.
bool OfflineStorageSync::NeedsWriting(const Entry& entry, const std::string& text) const
{
    if (!entry.SavedText.empty() && _cache.HasKeys(entry.TypeName)) return text != entry.SavedText;
    return entry.Data->State == OnlineObjectState::Loaded || text != entry.FreshText;
}

void OfflineStorageSync::DeleteCache()
{
    _cache.Delete();
    for (auto& [object, entry] : _loadedObjects)
    {
        entry.SavedText.clear();
        entry.IsRead = entry.IsSettled = false;
    }
}

// No frame follows, so the last save cannot wait for one.
void OfflineStorageSync::Dispose()
{
    WantAllSaved();
    SaveWanted();
}
