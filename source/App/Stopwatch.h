#pragma once
#include <ctime>

class Game;

// Counts the processor's time for this thread: what else runs on the machine does not count, but neither do waits for
// the picture loader. On a quiet machine, CLOCK_MONOTONIC as the source tells what a player would see.
class Stopwatch
{
public:
    static inline clockid_t Source = CLOCK_THREAD_CPUTIME_ID;
    double Milliseconds() const { return Now() - _begun; }  // since it was made

private:
    static double Now();
    double _begun = Now();
};

// One frame, and its milliseconds without those of the server inside the game, which works beside a player's frames.
// What is made beside the frames gets the time that they leave it.
double TimedStep(Game& game);
