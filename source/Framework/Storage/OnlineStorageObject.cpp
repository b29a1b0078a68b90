#include "Framework/Storage/OnlineStorageObject.h"
#include "Engine/Data/Fields.h"
#include "Engine/Tasks/Waits.h"

bool OnlineStorageObject::IsPlayersOwn() const
{
    return !OnlineGet() && !IgnoreCache() && !dynamic_cast<const DefinitionObject*>(this);
}

Task<bool> OnlineStorageObject::WaitToBeReady(CancelToken token)
{
    while (State != OnlineObjectState::Loaded)
    {
        if (State == OnlineObjectState::Failed) co_return false;
        co_await NextFrame(token);
        if (token.IsCancelled()) co_return false;
    }
    co_return true;
}

// With its version kept, this document would count as newer than the other account's and replace it.
void StorageObject::ClearForAnotherAccount()
{
    Clear();
    State = OnlineObjectState::Pending;
    Version.clear();
    VersionNo = 0;
    HasUnsent = false;
}

void StorageObject::Fields(FieldList& f) { f("VersionNo", VersionNo); }
