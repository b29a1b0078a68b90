#pragma once
#include "Engine/Services/AppEvents.h"
#include "Engine/Services/Service.h"
#include "Engine/Services/Topic.h"
#include "Engine/Tasks/FrameLoop.h"

class AnalyticsManager;

// Measures one run of the program, and reports it when the program ends.
class SessionManager : public Object
{
public:
    SessionManager();

    void SetLevelPassed() { ++_passedLevel; }

private:
    Service<AnalyticsManager> _analytics;
    Service<const FrameLoop> _loop;
    Service<Topic<AppQuitting>> _quitting;
    double _startTime = _loop->Time();  // game seconds
    int _passedLevel = 0;
};
