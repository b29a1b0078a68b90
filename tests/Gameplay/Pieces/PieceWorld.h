#pragma once
#include "Gameplay/BoardProject.h"
#include "Gameplay/Pieces/Animation/PieceAnimationController.h"
#include "Gameplay/Pieces/CustomPieceFactory.h"
#include "Gameplay/Pieces/Effects/CustomEffectFactory.h"
#include "Gameplay/Pieces/Health/PieceHealth.h"
#include "Gameplay/Pieces/ItemsCollection.h"
#include "Gameplay/Pieces/PieceViewHandle.h"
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
        ComposeBoardProject(level);
        level.Get<ComponentTypes>().Add<Journal>();
        level.Add<ItemsCollection>(level.Get<Assets>());
        auto& tree = level.Get<SceneTree>();
        AddPieceFactories(level, tree.Make(level, tree.Root(), "Board"));
    });
    static constexpr double Frame = 1.0 / 60;
    static void SetUpTestSuite() { ::Log::Off(); }

    PieceView& Create(Core::PieceId id, int number) { return Level->Get<CustomPieceFactory>().Create(id, {number}); }
    void Step(double seconds = Frame)
    {
        for (double passed = 0; passed < seconds - 1e-6; passed += Frame) Loop.Step(Frame);
    }
};
