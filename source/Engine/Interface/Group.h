#pragma once
#include "Engine/Draw/Renderer.h"
#include "Engine/Motion/Moved.h"

// Fades, blocks or forbids everything below. What a group further out forbids stays forbidden.
class Group : public DrawGroup, public IFades
{
public:
    float Opacity = 1;
    bool Interactable = true;
    bool BlocksPointer = true;  // also while it is invisible

    static bool Allows(const SceneObject& object);       // no group around it forbids using it
    static bool LetsThrough(const SceneObject& object);  // a group around it ignores the pointer

    void Enter(DrawState& state, const Placement&) const override { state.Opacity *= Opacity; }
    float FadeLevel() const override { return Opacity; }
    void FadeTo(float level) override { Opacity = level; }
    void Fields(FieldList& f) override;
};
