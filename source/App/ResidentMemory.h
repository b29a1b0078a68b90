#pragma once
// How much memory this process holds: now, and at most so far. 0 where the system does not tell.
double ResidentMegabytes();
double PeakMegabytes();
double OwnMegabytes();  // of that, its data: without program code and other files, which come in as they are first used
