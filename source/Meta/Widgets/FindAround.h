#pragma once
#include "Engine/Base/Errors.h"
#include "Engine/Scene/SceneObject.h"

// The nearest T on the object or on one of its parents, such as the pop-up of the page that a row is in.
template <class T> T& FindAround(const SceneObject& object)
{
    for (const SceneObject* at = object.Parent(); at; at = at->Parent())
        for (const SceneObject* child : at->Children())
            if (T* found = child->Find<T>()) return *found;
    throw std::logic_error("There is no " + ShortTypeName(typeid(T)) + " around " + object.Name);
}
