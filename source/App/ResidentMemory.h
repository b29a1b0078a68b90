#pragma once

// How much memory this process holds: now, and at most so far. 0 where the system does not tell.
double ResidentMegabytes();
double PeakMegabytes();
