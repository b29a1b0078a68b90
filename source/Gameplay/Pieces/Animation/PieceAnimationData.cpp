#include "Gameplay/Pieces/Animation/PieceAnimationData.h"

void PieceAnimationData::Created()
{
    if (!Director) Director = Owner().Find<Timeline>();
}

void PieceAnimationData::Fields(FieldList& f)
{
    f.FIELDS(State, Director, CancelBehaviour, PlayFlow, ManualWaitTime, WaitTimeMillisecond,
        ExternalWaitTimeMillisecond, DynamicWaitTime, MaxDynamicWaitTime, AfterPlayDynamicWaitTime,
        MaxAfterPlayDynamicWaitTime);
}

void PieceAnimationData::Actions(ActionList& a)
{
    a("SetDynamicWaitCompleted", &PieceAnimationData::SetDynamicWaitCompleted);
    a("SetAfterPlayDynamicWaitCompleted", &PieceAnimationData::SetAfterPlayDynamicWaitCompleted);
}
