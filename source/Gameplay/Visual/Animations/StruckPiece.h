#pragma once
#include "Gameplay/Visual/AnimationHandler.h"

// What every change waits for that strikes one piece. The change's cancellation ends these waits, and so does the loss of
// the view.

// Until the piece has come to its place and rests. No handle when it never will, or went away before.
Task<PieceViewHandle> WaitForArrival(GridView& grid, std::shared_ptr<Core::Change> change, Core::PiecePointer piece);

// Until nothing lies over it, and a moment longer when something did.
Task<> WaitForUncovered(GridView& grid, std::shared_ptr<Core::Change> change, PieceViewHandle piece);
