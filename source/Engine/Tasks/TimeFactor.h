#pragma once
#include "Engine/Tasks/FrameLoop.h"

// Game time runs so many times as fast for as long as one lives. Those of several holders multiply, and each ends
// alone.
class TimeFactor
{
public:
    // A component that keeps one as a member gives it Life(): its memory may be needed for longer.
    TimeFactor(FrameLoop& loop, double factor, CancelToken until = {});
    ~TimeFactor();
    TimeFactor(const TimeFactor&) = delete;

private:
    friend class FrameLoop;
    FrameLoop& _loop;
    double _factor;
    CancelToken _until;
};

// Game time stands still for as long as one lives.
class Pause : public TimeFactor
{
public:
    explicit Pause(FrameLoop& loop, CancelToken until = {}) : TimeFactor(loop, 0, std::move(until)) {}
};
