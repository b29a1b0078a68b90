#pragma once

// Told to the whole game by the service that changes between its scenes.

struct MenuOpened {};                                           // the menu is shown
struct DoneLoadGame {};                                         // the board stands: the loading overlay may go
struct DoneLoadGameAnim {};                                     // it has gone
