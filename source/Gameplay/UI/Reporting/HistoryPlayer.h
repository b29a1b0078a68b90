#pragma once
#include "Gameplay/Visual/IHistoryPlayer.h"

// A level's history player in ordinary play: it has no recorded game, and holds no move back.
class HistoryPlayer final : public IHistoryPlayer
{};
