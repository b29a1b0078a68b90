#include "Common/Look/AutoKill.h"

void AutoKill::Update()
{
    _accTime += Owner().Loop().Delta();
    if (Delay <= _accTime + FrameLoop::Slack) Owner().Destroy();
}
