#include "Gameplay/Pieces/Animation/PieceAnimationData.h"

void PieceAnimationData::Created()
{
    if (!Director) Director = Owner().Find<Timeline>();
}

void PieceAnimationData::Fields(FieldList& f)
{
    f("State", State)("Director", Director)("CancelBehaviour", CancelBehaviour)("PlayFlow", PlayFlow);
    f("ManualWaitTime", ManualWaitTime)("WaitTimeMillisecond", WaitTimeMillisecond);
    f("ExternalWaitTimeMillisecond", ExternalWaitTimeMillisecond);
    f("DynamicWaitTime", DynamicWaitTime)("MaxDynamicWaitTime", MaxDynamicWaitTime);
    f("AfterPlayDynamicWaitTime", AfterPlayDynamicWaitTime)("MaxAfterPlayDynamicWaitTime", MaxAfterPlayDynamicWaitTime);
}

void PieceAnimationData::Actions(ActionList& a)
{
    a("SetDynamicWaitCompleted", &PieceAnimationData::SetDynamicWaitCompleted);
    a("SetAfterPlayDynamicWaitCompleted", &PieceAnimationData::SetAfterPlayDynamicWaitCompleted);
}
