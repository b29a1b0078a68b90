#pragma once

namespace Core
{
class ItemsDataCollection;
class LevelData;

// Refuses a level that asks for what cannot be, with the cell where it does. Runs before the board is built.
void CheckLevel(const LevelData& level, const ItemsDataCollection& items);
}  // namespace Core
