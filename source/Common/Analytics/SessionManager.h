#pragma once
#include "Engine/Services/AppEvents.h"
#include "Engine/Services/Topic.h"

class AnalyticsManager;

// Measures one run of the program, and reports it when the program ends.
class SessionManager : public Object
{
public:
    SessionManager(AnalyticsManager& analytics, const FrameLoop& loop, Topic<AppQuitting>& quitting);

    void SetLevelPassed() { ++_passedLevel; }

private:
    double _startTime;  // game seconds
    int _passedLevel = 0;
};
