#pragma once
#include "Engine/Tasks/Task.h"
#include <cstdint>
#include <string>

class FieldList;

enum class OnlineObjectState {
    Pending,  // never read since it was made
    Loading,
    Loaded,
    Failed
};

// Data that lives on the game server and is mirrored here. Its JSON form has exactly the members its Fields list.
class OnlineStorageObject : public Object
{
public:
    OnlineObjectState State = OnlineObjectState::Pending;
    uint64_t ReadsBegun = 0, LastReadShown = 0;  // from the server; its answers may overtake each other
    int ChangesUnderWay = 0;  // sent to the server, which has not answered: a read may bring them or not

    virtual std::string GetRPC() const = 0;             // the server operation that reads it
    virtual bool Compress() const = 0;                  // it travels as compressed text
    virtual bool IgnoreCache() const { return false; }  // a cached copy never stops a read from the server
    virtual bool SyncGet() const { return false; }      // without a cached copy the first read waits for the server
    virtual bool OnlineGet() const { return false; }    // always read from the server
    virtual void Clear() {}
    virtual void ClearForAnotherAccount() { Clear(); }
    virtual void PublishChanges() {}  // it was freshly read from the server
    virtual void Fields(FieldList&) {}

    bool IsPlayersOwn() const;  // the device goes on with its copy; else the server's counts
    void OutdateReads() { LastReadShown = ReadsBegun + 1; }  // those under way lack a change that the server has made
    Task<bool> WaitToBeReady(CancelToken token = {});        // whether it was loaded
};

// A document the player owns, with a counter of its changes.
class StorageObject : public OnlineStorageObject
{
public:
    std::string Version;     // the server's, on which the changes made here are based; not part of the document
    uint64_t VersionNo = 0;  // how many changes were ever made
    bool HasUnsent = false;  // the server lacks changes, as far as is known; a read leaves them alone

    virtual std::string StorageId() const = 0;
    std::string GetRPC() const override { return "get_" + StorageId(); }
    std::string SetRPC() const { return SetRPC(StorageId()); }
    static std::string SetRPC(const std::string& storageId) { return "set_" + storageId; }
    bool Compress() const override { return false; }
    virtual bool IsServersAlone() const { return false; }         // nothing here changes it
    void SetVersionNo() { VersionNo += VersionNo < UINT64_MAX; }  // 0 would count as older than any copy
    void ClearForAnotherAccount() override;
    void Fields(FieldList& f) override;
};

// What the server configures; the game starts with an authored copy.
class DefinitionObject : public OnlineStorageObject
{
public:
    std::string Version;

    virtual std::string DefinitionId() const = 0;
    std::string GetRPC() const override { return "get_" + DefinitionId(); }
    std::string DevGetRPC() const { return "dev_get_" + DefinitionId(); }
    std::string DevSetRPC() const { return "dev_set_" + DefinitionId(); }
    bool Compress() const override { return true; }
};
