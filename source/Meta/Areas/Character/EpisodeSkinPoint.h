#pragma once
#include "Engine/Scene/Scene.h"

// Where the prizes of an episode land in the merge screen. Each child is named after a skin, and its own children are
// the points of that skin.
class EpisodeSkinPoint : public Component
{
public:
    const std::vector<SceneObject*>* GetSkinPoints(std::string_view skinName) const  // none for an unknown name
    {
        const SceneObject* skin = skinName.empty() ? nullptr : Owner().Child(skinName);
        return skin ? &skin->Children() : nullptr;
    }
};
