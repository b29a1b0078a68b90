#pragma once
#include "Board/Pieces/PieceData.h"

// The rules of the kind that a piece view shows, found by everything in its template. They stand with the board model;
// a template holds looks only.
struct PieceKind
{
    const Core::PieceTemplate* Rules = nullptr;
};
