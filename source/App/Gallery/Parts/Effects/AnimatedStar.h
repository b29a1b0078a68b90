#pragma once
#include "Common/Dialogs/Spawnable.h"
#include "Engine/Motion/Timeline.h"

// A star whose timeline leads it to a mark, which is put where the star shall go.
class AnimatedStar : public SpawnableComponent
{
public:
    Task<> Play(SceneObject& target)
    {
        _starTarget->SetPosition(target.Position());
        co_await _sequence->Play().Done(Life());
    }
    void Fields(FieldList& f) override { f.FIELDS(_sequence, _starTarget); }

private:
    Ref<Timeline> _sequence;
    Ref<SceneObject> _starTarget;
};
