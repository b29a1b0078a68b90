#pragma once

// The heap keeps what the game has freed, since it may soon need it again. Both do nothing where it cannot be told.
void ReturnFreedMemory();           // gives the system back all that is free now; takes some milliseconds
void ReturnLargeBlocksWhenFreed();  // from now on
