#pragma once
#include "Common/Look/Look.h"
#include "Common/Sound/Sound.h"
#include "Common/Text/TextComponents.h"
#include "Engine/Data/Assets.h"
#include "Engine/Data/Random.h"
#include "Engine/Draw/Draw.h"
#include "Engine/Motion/Clips.h"
#include "Engine/Motion/Motions.h"
#include "Gameplay/Core/Pieces/BoardAssets.h"
#include "Gameplay/Launches/Launches.h"
#include "Gameplay/Pieces/EffectFactory.h"
#include "Gameplay/Pieces/ItemsCollection.h"
#include "Gameplay/Pieces/PieceAnimationController.h"
#include "Gameplay/Pieces/PieceFactory.h"
#include "Gameplay/Pieces/PieceHealth.h"
#include "Gameplay/Pieces/PieceViewHandle.h"
#include "Gameplay/Pieces/Pieces.h"
#include "Gameplay/Visual/Board.h"
#include <gtest/gtest.h>

// What a timeline of a test does, in order.
struct Journal : Component
{
    static inline std::vector<std::string> Lines;
    void Write(const std::string& line) { Lines.push_back(line); }
    void Actions(ActionList& a) override { a("Write", &Journal::Write); }
};

// Piece views without a board.
struct PieceWorld : testing::Test
{
    FrameLoop Loop;
    LogWatch Log;
    OwnedScope Level = Scope::Open(Loop, [](Scope& level) {
        auto& files = level.Add<Files>("build/piece-tests", "assets");
        auto& assets = level.Add<Assets>(files);
        level.Add<Random>(1);
        auto& types = level.Add<ComponentTypes>();
        AddDrawingComponents(types);
        AddTextComponents(types);
        AddMotionComponents(types);
        AddLookComponents(types);
        AddSoundComponents(types);
        AddPieceComponents(types);
        AddBoardComponents(types);
        AddLaunchComponents(types);
        types.Add<Journal>();
        level.Add<Motions>(level.Loop());
        auto& tree = level.Add<SceneTree>(level);
        AddDrawing(level, "node_modules");
        AddSound(level, "build/sounds", true);
        level.Add<Core::BoardAssets>(assets);
        level.Add<ItemsCollection>(assets);
        Template::ReadFrom(assets, types);
        AddPieceFactories(level, tree.Make(level, tree.Root(), "Board"));
    });
    static constexpr double Frame = 1.0 / 60;
    static void SetUpTestSuite() { ::Log::Off(); }

    PieceView& Create(Core::PieceId id, int number) { return Level->Get<IPieceFactory>().Create(id, {number}); }
    void Step(double seconds = Frame)
    {
        for (double passed = 0; passed < seconds - 1e-6; passed += Frame) Loop.Step(Frame);
    }
};
