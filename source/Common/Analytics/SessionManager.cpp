#include "Common/Analytics/SessionManager.h"
#include "Common/Analytics/AnalyticsManager.h"
#include "Engine/Tasks/FrameLoop.h"

SessionManager::SessionManager(AnalyticsManager& analytics, const FrameLoop& loop, Topic<AppQuitting>& quitting)
    : _startTime(loop.Time())
{
    quitting.Subscribe(Life(), [this, &analytics, &loop](const AppQuitting&) {
        analytics.SendSessionEnd(float(loop.Time() - _startTime), _passedLevel);
    });
}
