#pragma once

// The heap keeps what the game has freed, since it may soon need it again. All do nothing where it cannot be told.
void ReturnFreedMemory();           // gives the system back all that is free now; takes some milliseconds
void ReturnLargeBlocksWhenFreed();  // from now on

// For a game that is drawn: from now on this thread's heap grows in large pages and keeps them. Thousands of small ones
// would each interrupt a frame when they are first written to.
void UseLargePages();
