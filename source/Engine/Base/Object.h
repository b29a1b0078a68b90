#pragma once
#include "Engine/Base/Ref.h"

class MemoryOwner;

// Anything whose tasks, references and subscriptions must know whether it still exists.
class Object
{
public:
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    virtual ~Object();

    bool Exists() const noexcept { return !_life || !_life->IsCancelled(); }
    CancelToken Life() const { return CancelToken(LifeState()); }  // cancelled when it is destroyed or disposed

    virtual std::string Describe() const;  // for errors: its class

    CancelState* LifeState() const;
    MemoryOwner* Memory() const noexcept { return _memory; }

protected:
    Object();  // belongs to the owner that is being built
    explicit Object(MemoryOwner* owner) : _memory(owner) {}

private:
    friend class MemoryOwner;
    void EndLife();
    static inline constinit thread_local MemoryOwner* _builder = nullptr;  // to which new objects belong

    MemoryOwner* _memory;
    mutable CancelState* _life = nullptr;  // made when first asked for
};
