#pragma once
namespace Core
{
class ItemsDataCollection;
class LevelData;

// Refuses a level that asks for what cannot be, with the cell where it does. For whoever draws levels: the
// simulator and the tests run it.
void CheckLevel(const LevelData& level, const ItemsDataCollection& items);
}  // namespace Core
