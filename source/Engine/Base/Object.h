#pragma once
#include "Engine/Base/Ref.h"

class Home;

// Anything whose tasks, references and subscriptions must know whether it still exists.
class Object
{
public:
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    virtual ~Object();

    bool Exists() const noexcept { return !_life || !_life->IsCancelled(); }
    CancelToken Life() const { return CancelToken(LifeState()); }  // cancelled when it is destroyed or disposed

    CancelState* LifeState() const;
    Home* MemoryHome() const noexcept { return _home; }

protected:
    Object();  // belongs to the home that is being built
    explicit Object(Home* home) : _home(home) {}

private:
    friend class Home;
    void EndLife();
    static inline constinit thread_local Home* _builder = nullptr;  // to which new objects belong

    Home* _home;
    mutable CancelState* _life = nullptr;  // made when first asked for
};
