/*
 * Reads this process's memory figures from Linux's /proc/self/status, anew at each call.
 */
#include "App/ResidentMemory.h"
#include <fstream>
#include <string>

static double MegabytesInStatus(std::string_view label)
{
    std::ifstream status("/proc/self/status");
    // Stays 0 without the file or the label; "VmRSS: 51200 kB" gives 50.
    double kilobytes = 0;
    for (std::string word; status >> word;)
        if (word == label && status >> kilobytes) break;
    return kilobytes / 1024;
}

double ResidentMegabytes() { return MegabytesInStatus("VmRSS:"); }
double PeakMegabytes() { return MegabytesInStatus("VmHWM:"); }
double OwnMegabytes() { return MegabytesInStatus("RssAnon:"); }
