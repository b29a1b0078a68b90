#pragma once
// Told to the whole game by the service that changes between its scenes.

struct MenuOpened
{};                // the menu is shown
struct GameOpened  // the level scene is shown
{
    bool HardStart = false;  // with the level it has
};
struct MiniGameStateChanged
{
    bool Opened = false;
};
struct DoneLoadGame
{};  // the board stands: the loading overlay may go
struct DoneLoadGameAnim
{};  // it has gone
struct SwitchTabIndex
{
    int Index = 0;  // of the menu's pages; -1: the merge board
};
inline constexpr int TeamTabIndex = 1, HomeTabIndex = 2, RanksTabIndex = 3;
