#include "Common/Analytics/SessionManager.h"
#include "Common/Analytics/AnalyticsManager.h"

SessionManager::SessionManager()
{
    _quitting->Subscribe(Life(),
        [this](const AppQuitting&) { _analytics->SendSessionEnd(float(_loop->Time() - _startTime), _passedLevel); });
}
