#pragma once
#include "Engine/Base/Colour.h"
#include "Engine/Motion/Ease.h"
#include "Engine/Motion/TimelineClip.h"

// Moves the Shadow of its target to another colour, another distance, or both.
class ShadowClip : public TimelineClip
{
public:
    std::optional<Colour> Tint;
    std::optional<Vector2> Distance;
    Ease Curve = OutQuad;
    bool Restores = false;  // puts the shadow back when the timeline stops

    void Fields(FieldList& f) override;

private:
    struct Values
    {
        Colour Tint;
        Vector2 Distance;
    };
    void Begin() override { _before.reset(); }
    void Show(SceneObject* target, double place) override;
    void Stop() override;
    void Remember(SceneObject& target) override { _made = ValuesOf(target); }
    void Restore(SceneObject& target) override { Apply(_made, target); }
    static Values ValuesOf(const SceneObject& target);
    static void Apply(const Values& values, SceneObject& target);

    std::optional<Values> _before;  // when the clip began
    Values _made;                   // when the object was made
};
