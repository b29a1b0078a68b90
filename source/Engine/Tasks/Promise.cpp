#include "Engine/Tasks/Promise.h"
#include "Engine/Base/Log.h"
#include <cxxabi.h>

MemoryOwner& CoroutineCore::MemoryOf(const Object& object)
{
    MemoryOwner* owner = object.Memory();
    if (!owner) throw std::logic_error(TypeName(typeid(object)) + " belongs to no scope and no scene object");
    if (owner->IsBuilding())  // the memory is freed if the owner's constructor throws
        throw std::logic_error(TypeName(typeid(object)) + " starts a task in a constructor");
    return *owner;
}

void CoroutineCore::Catch(const std::string& name) noexcept
{
    const std::type_info& type = *abi::__cxa_current_exception_type();
    bool endsWithOwn = type == typeid(Gone) && _own && !_own->Exists();
    _outcome = endsWithOwn || type == typeid(Cancelled) ? TaskStatus::Cancelled : TaskStatus::Failed;
    if (endsWithOwn) Log::Info("{0} ended with its object: {1}", name, Describe(std::current_exception()));
    if (_outcome == TaskStatus::Failed) _failure = std::current_exception();
}

void CoroutineCore::Release(std::span<MemoryOwner* const> owners) noexcept
{
    for (MemoryOwner* owner : owners)
        if (owner) owner->Release();
}
