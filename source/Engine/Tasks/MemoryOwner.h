#pragma once
#include "Engine/Base/Object.h"

class FrameLoop;
class Scope;

// The unit of memory that running tasks hold: a scene object with its components, a scope with its services.
class MemoryOwner : public Object
{
public:
    void Hold() noexcept { ++_holds; }
    void Release() noexcept;  // after the last one the loop frees it between frames

    FrameLoop& Loop() const;  // throws for templates: nothing runs in them
    virtual Scope& In() const;

    // Objects made while this stands belong to the owner.
    class Building
    {
    public:
        explicit Building(MemoryOwner& owner) : _before(std::exchange(_builder, &owner)) {}
        ~Building() { _builder = _before; }
        Building(const Building&) = delete;

    private:
        MemoryOwner* _before;
    };
    bool IsBuilding() const noexcept { return _builder == this; }
    static bool IsAnythingBuilt() noexcept { return _builder; }
    static Scope* ScopeOfNew() { return _builder && _builder->_loop ? &_builder->In() : nullptr; }  // none in templates

protected:
    explicit MemoryOwner(FrameLoop* loop) : Object(this), _loop(loop) {}
    static void End(Object& object) { object.EndLife(); }

private:
    friend class FrameLoop;
    FrameLoop* _loop;
    uint32_t _holds = 1;  // its owner's
    bool _isReleased = false;
};
