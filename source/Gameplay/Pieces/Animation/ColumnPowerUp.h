#pragma once
#include "Engine/Motion/Timeline.h"

// The fire that runs up a column.
class ColumnPowerUp : public Component
{
public:
    void SetFireEndPos(Vector3 place);  // and begins
    void Fields(FieldList& f) override { f("_fireEndTrans", _fireEndTrans)("_sequencer", _sequencer); }

private:
    Ref<SceneObject> _fireEndTrans;
    Ref<Timeline> _sequencer;
};
