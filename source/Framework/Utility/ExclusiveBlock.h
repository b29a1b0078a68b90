#pragma once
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
public:
    class [[nodiscard]] Handle
    {
    public:
        explicit Handle(ExclusiveBlock& block) : _block(block) {}
        Handle(Handle&& o) noexcept : _block(std::exchange(o._block, nullptr)) {}
        Handle& operator=(Handle o) noexcept
        {
            std::swap(_block, o._block);
            return *this;
        }
        ~Handle() { Dispose(); }
        void Dispose()
        {
            if (Ref<ExclusiveBlock> block = std::exchange(_block, nullptr)) block->Release();
        }

    private:
        Ref<ExclusiveBlock> _block;
    };

    explicit ExclusiveBlock(bool abortOnBlock) : AbortOnBlock(abortOnBlock) {}

    const bool AbortOnBlock;  // a held block cancels whoever asks instead of letting it wait
    bool IsLocked() const { return _locked; }
    Task<Handle> Lock();

private:
    void Release();
    std::deque<std::shared_ptr<Completion<>>> _tasks;  // who waits, oldest first
    bool _locked = false;
};
