#pragma once
#include "Engine/Draw/Painter.h"

struct SDL_Window;

// Draws with the graphics card; where there is none that can blend as we do, with the SoftPainter.
std::unique_ptr<Painter> PainterFor(SDL_Window* window);
