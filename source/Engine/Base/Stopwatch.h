#pragma once
#include <ctime>

// Counts the processor's time for this thread: what else runs on the machine does not count, but neither do waits for
// other threads. On a quiet machine, CLOCK_MONOTONIC as the source tells what a player would see.
class Stopwatch
{
public:
    static inline clockid_t Source = CLOCK_THREAD_CPUTIME_ID;
    double Milliseconds() const { return Now() - _begun; }  // since it was made

private:
    static double Now();
    double _begun = Now();
};
