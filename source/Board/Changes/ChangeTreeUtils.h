#pragma once
#include "Board/Changes/Change.h"

// Questions about a whole tree, the root included.
namespace Core::ChangeTreeUtils
{
// Depth first, the change before its children; stops when visit answers true.
template <class Visit> Change* FindChange(Change* tree, Visit&& visit)
{
    if (!tree) return nullptr;
    if (visit(*tree)) return tree;
    for (Change* change : tree->SubChanges())
        if (Change* found = FindChange(change, visit)) return found;
    return nullptr;
}

template <class T> T* GetFirstChange(Change* tree)
{
    return static_cast<T*>(FindChange(tree, [](Change& change) { return T::Is(change.Type); }));
}

template <class T> T* GetChangeWithStatus(Change* tree, PlayStatus status)
{
    return static_cast<T*>(FindChange(tree, [=](Change& c) { return T::Is(c.Type) && c.Status == status; }));
}

template <class T> void GetChangesWithStatus(Change* tree, PlayStatus status, std::vector<T*>& output)
{
    FindChange(tree, [&](Change& change) {
        if (T::Is(change.Type) && change.Status == status) output.push_back(static_cast<T*>(&change));
        return false;
    });
}

// The one farthest from the root; the first of several.
template <class T> T* GetDeepestChange(Change* root)
{
    T* deepest = nullptr;
    int most = -1;
    auto search = [&](auto& self, Change& change, int depth) -> void {
        if (depth > most && T::Is(change.Type))
        {
            most = depth;
            deepest = static_cast<T*>(&change);
        }
        for (Change* sub : change.SubChanges()) self(self, *sub, depth + 1);
    };
    if (root) search(search, *root, 0);
    return deepest;
}

int GetTotalChanges(const Change& root);
int GetDepth(const Change& change);            // 1 without children
float GetMaxCancelTime(const Change& change);  // seconds; fills play one after the other
}  // namespace Core::ChangeTreeUtils
