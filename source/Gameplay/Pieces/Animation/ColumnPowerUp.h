#pragma once
#include "Engine/Motion/Timeline.h"

// The fire that runs up a column, as far as that reaches, and goes out there.
class ColumnPowerUp : public Component
{
public:
    void SetFireEndPos(Vector3 place);  // and begins
    void Update() override;
    void Fields(FieldList& f) override;

private:
    Ref<SceneObject> _fire, _fireEndTrans;
    Ref<Timeline> _sequencer, _goesOut;
};
