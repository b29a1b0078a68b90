#pragma once
#include "Engine/Base/ReleaseHandle.h"
#include "Engine/Tasks/Completion.h"
#include <deque>
#include <memory>

// Lets one task at a time through, in the order they asked:
//
//     auto turn = co_await _block.Lock();
//
// The next in line goes on inside the call that ends the turn.
class ExclusiveBlock : public Object
{
    void Release();

public:
    using Handle = ReleaseHandle<ExclusiveBlock, &ExclusiveBlock::Release>;

    explicit ExclusiveBlock(bool abortOnBlock) : AbortOnBlock(abortOnBlock) {}

    const bool AbortOnBlock;  // a held block cancels whoever asks instead of letting it wait
    bool IsLocked() const { return _locked; }
    Task<Handle> Lock();

private:
    std::deque<std::shared_ptr<Completion<>>> _tasks;  // who waits, oldest first
    bool _locked = false;
};
