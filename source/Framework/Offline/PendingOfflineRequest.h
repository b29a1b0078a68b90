#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Data/Json.h"
#include "Framework/Bank/BankItem.h"
#include "Framework/Network/RequestStamp.h"
#include "Framework/Storage/OnlineStorageObject.h"

// A change that was made on the device and has yet to reach the server.
struct PendingOfflineRequest
{
    std::string Func;    // the operation that queued it
    Json DTO;            // its argument
    uint64_t Index = 0;  // smaller is older, across all queues
    std::string Type;    // the argument's class
    RequestStamp Stamp;
    std::string OnlyAfter{};  // the id of another; if that one is refused, this one is not made
    DocumentChange Record{};  // if the server refuses that change, this one is not made either
    std::string BasedOn{};    // of a document's write: the Version that the server had

    // Not stored.
    Ref<StorageObject> Document;  // of a write queued in this run, which sends what the document holds by then
    bool IsRestored = false;      // queued in an earlier run

    void Fields(FieldList& f);
};
