#pragma once
#include "Board/Matching/HintCoordinate.h"
#include "Gameplay/BoardWorld.h"

// A board that is really played: moves go to the model, and what comes of them is shown.
struct PlayedBoard : BoardWorld
{
    int Faults = 0;

    GridView& Start(const std::string& level, int seed = 1, std::function<void(Scope&)> before = {})
    {
        GridView& grid = Open(level, seed, std::move(before));
        grid.AnimationFault.Subscribe(grid.Life(), [this](const AnimationFaulted&) { ++Faults; });
        Log.Lines.clear();
        return grid;
    }
    void Draw(const char* level)  // written as the files of levels are
    {
        Core::LevelData drawn(2, 2);
        Reading reading("test", true);
        FieldRules<Core::LevelData>::Read(drawn, Json::Parse(level), reading, {});
        drawn.Loaded();
        Open(drawn);
        Log.Lines.clear();
    }

    std::vector<Core::HintCoordinate> Hints()
    {
        std::vector<Core::HintCoordinate> hints;
        Grid->Services().GridController.GetHint(hints);
        return hints;
    }

    bool Rest(double seconds = 30)
    {
        return StepUntil([&] { return !Grid->Moving; }, seconds);
    }
};
