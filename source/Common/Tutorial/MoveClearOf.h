#pragma once
#include "Common/Layout/ToScreen.h"

class Rectangle;

// Moves a bubble that covers some pixels up or down until it does not: up where there is room, since the finger and
// the pointing hand come from below. The bubble is anchored at the middle of its canvas.
void MoveClearOf(Rectangle& bubble, const Bounds& pixels);
