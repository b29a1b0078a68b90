#include "Common/Controls/Pager.h"
#include "Engine/Base/Log.h"

void Pager::Created()
{
    RowSnap::Created();
    View().TakesWheel = false;  // it would leave the content between two pages
}

void Pager::SetTarget(int page)
{
    _setTargetTime = Now();
    View().TakesFinger = false;
    Ask({page, _slideTime, _pace});
}

// What code has just asked for is not stopped by a finger that still moves.
void Pager::Update()
{
    View().TakesFinger = Now() - _setTargetTime >= 0.5;
    RowSnap::Update();
}

void Pager::PointerDragEnd(PointerEvent&)
{
    if (View().TakesFinger) MoveOnFrom(Place());
    else Log::Info("FailedEnd");
}

void Pager::Chosen()
{
    if (OnSelectedIndexChanged) OnSelectedIndexChanged(_row);
}
