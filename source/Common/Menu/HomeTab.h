#pragma once

inline constexpr int HomeTabIndex = 2;  // of the menu's five pages, for SwitchTabIndex
