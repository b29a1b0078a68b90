#include "Engine/Tasks/TimeFactor.h"

TimeFactor::TimeFactor(FrameLoop& loop, double factor, CancelToken until)
    : _loop(loop), _factor(factor), _until(std::move(until))
{
    _loop._timeFactors.push_back(this);
}

TimeFactor::~TimeFactor() { std::erase(_loop._timeFactors, this); }
