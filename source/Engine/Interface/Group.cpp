#include "Engine/Interface/Group.h"

namespace
{
template <class Test> bool AnyAround(const SceneObject& object, Test test)
{
    for (const SceneObject* at = &object; at; at = at->Parent())
        if (const auto* group = at->Find<Group>(); group && group->IsEnabled() && test(*group)) return true;
    return false;
}
}  // namespace

bool Group::Allows(const SceneObject& object)
{
    return !AnyAround(object, [](const Group& group) { return !group.Interactable; });
}

bool Group::LetsThrough(const SceneObject& object)
{
    return AnyAround(object, [](const Group& group) { return !group.BlocksPointer; });
}

void Group::Fields(FieldList& f) { f.FIELDS(Opacity, Interactable, BlocksPointer); }
