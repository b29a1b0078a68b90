#pragma once
#include "Engine/Draw/Screen.h"
#include "Gameplay/BoardProject.h"
#include "Gameplay/Pieces/Health/PieceStateChanger.h"
#include "Gameplay/Visual/AnimationHandler.h"
#include <gtest/gtest.h>

// The game without window, menu and server, in which boards can be built and played frame by frame.
struct BoardWorld : testing::Test
{
    FrameLoop Loop;
    LogWatch Log;
    OwnedScope Project = Scope::Open(Loop, ComposeBoardProject);
    OwnedScope Level;
    GridView* Grid = nullptr;
    static constexpr double Frame = 1.0 / 60;

    static void SetUpTestSuite() { ::Log::Off(); }

    // A board, ready for the first move.
    GridView& Open(const Core::LevelData& level, int seed = 1, const std::function<void(Scope&)>& before = {})
    {
        Grid = nullptr;
        Level = {};
        Level = Scope::Open(*Project, [&](Scope& scope) {
            if (before) before(scope);
            Grid = &ComposeBoard(scope, Project->Get<SceneTree>().Root(), level, seed);
        });
        StepUntil([&] { return Grid->Inited(); });
        return *Grid;
    }
    GridView& Open(const std::string& level, int seed = 1, const std::function<void(Scope&)>& before = {})
    {
        return Open(*Project->Get<Assets>().Load<Core::LevelData>("levels/" + level), seed, before);
    }

    void ExpectLikeModel()
    {
        const auto& model = Level->Get<Core::GridData>();
        std::string reason;
        for (const auto& cell : Grid->GetCells())
        {
            EXPECT_TRUE(cell->IsCorrespondingTo(*model.GetCell(cell->Coord), model, reason))
                << cell->Coord.ToString() << " " << reason;
            PieceViewHandle piece = cell->Middle();
            if (!piece) continue;
            EXPECT_FALSE(cell->IsNull) << piece.ToString() << " lies in a hole";
            if (piece->StateChanger())
            {
                EXPECT_EQ(piece->StateChanger()->CurrentState(), model.Find(piece.InstanceId)->CurrentState);
            }
            if (piece->Root || piece->IsMovingByFill) continue;  // the last ones may still fall
            Vector3 away =
                piece->Owner().Position() - Grid->GetWorldPosition(cell->Coord, Core::PieceLayer::Middleground);
            EXPECT_LT(Vector2(away).Length(), 0.05f) << piece.ToString() << " lies beside its cell";
        }
    }

    void Step(int frames = 1)
    {
        while (frames-- > 0) Loop.Step(Frame);
    }
    template <class Test> bool StepUntil(Test&& isTrue, double seconds = 20)
    {
        for (double passed = 0; passed < seconds; passed += Frame)
        {
            if (isTrue()) return true;
            Step();
        }
        return isTrue();
    }
};
