#pragma once
#include "Board/Grid/GridCells.h"
#include "Engine/Data/Fields.h"

// A board in reports: {"Cells": [column][row], "FixedColumnsIndices", "RandomStates"}. A board that is read has kinds
// of its own, as they were when it was written; null leaves it as it is.
template <> struct FieldRules<Core::GridCells>
{
    static void Read(Core::GridCells& to, const Json& json, Reading& reading, FieldRule rule);
    static void Write(const Core::GridCells& grid, JsonWriter& writer, FieldRule rule);
};
