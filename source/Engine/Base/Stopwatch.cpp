#include "Engine/Base/Stopwatch.h"

double Stopwatch::Now()
{
    timespec time{};
    clock_gettime(Source, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}
