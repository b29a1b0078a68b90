#pragma once
// What the merge board and the tutorials that point at it know of each other. A service of the project: the flags
// outlive every board, and whoever sets one clears it.
struct MergeCommons
{
    bool BlockInput = false;      // the board ignores touches
    bool TutorialActive = false;  // only what the lesson asks for may be done
    bool IsPointerDown = false;   // a finger lies on the board
};
