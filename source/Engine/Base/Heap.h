#pragma once
// A thread of the heap's own gives the system back what the game has freed, some seconds later. This does it at once.
void ReturnFreedMemory();
