#pragma once
#include "Gameplay/Visual/GridView.h"

// The ends of rows and columns, not counting holes. A line of holes only answers the board's height or width for both.
int GetFirstRowInColumn(const GridView& grid, int column, int from = 0);
int GetLastRowInColumn(const GridView& grid, int column);
int GetFirstColumnInRow(const GridView& grid, int row);
int GetLastColumnInRow(const GridView& grid, int row);
