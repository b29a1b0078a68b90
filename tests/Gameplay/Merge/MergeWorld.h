#pragma once
#include "App/GameWorld.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Storage/MergeGridData.h"
#include "Gameplay/Merge/MergeContext.h"
#include "Gameplay/Merge/Rules/MergeBoardTexts.h"
#include "Gameplay/Merge/Visual/MergeGridView.h"

// A merge board on an otherwise empty screen, played with the pointer.
struct MergeWorld : GameWorld
{
    using Texts = std::vector<std::string>;
    Ref<MergeContext> Context;
    Ref<MergeParent> Board;
    std::vector<std::string> Unlocked;

    void SetUp() override
    {
        GameWorld::SetUp();
        ShowPlace();
    }
    void ShowPlace()
    {
        OpenMenu();
        EXPECT_TRUE(StepUntil([&] { return !Get<LoadingPanel>().IsActive() && !Get<LoadingPanel>().IsRCBlocked(); }));
        auto page = Get<Assets>().Load<Template>("gallery/merge-board");
        Context = page->Copy(Running->Project(), Get<SceneTree>().Root()).FindInChildren<MergeContext>();
        Step();
        Board = Context->Owner().FindInChildren<MergeParent>();
        Get<Topic<MergeEggUnlocked>>().Subscribe(
            Context->Life(), [this](const MergeEggUnlocked& item) { Unlocked.push_back(item.Id); });
    }

    void Open(const std::string& episode, const Texts& saved = {})
    {
        if (Board) Board->Dispose();
        if (!saved.empty()) Record().SetGridData(episode, saved, -1);
        Board = Context->Create(episode);
        EXPECT_TRUE(StepUntil([&] { return View().Inited(); }));
    }
    MergeGridView& View() { return Board->View(); }
    MergeGridData& Record() { return Get<MergeGridData>(); }
    template <class Message> void Tell(const Message& message) { Get<Topic<Message>>().Publish(message); }
    void Rest()
    {
        Step(3);
        EXPECT_TRUE(StepUntil([&] { return !View().Moving && !View().HasPendingInput(); }));
    }

    void Drag(Vector2Int from, Vector2Int to, int frames = 3)
    {
        Get<Pointer>().Press(Board->PositionOf(from));
        Step(frames);
        Get<Pointer>().MoveTo(Board->PositionOf(to));
        Step(frames);
        Get<Pointer>().Release();
        Step(frames);
    }

    Texts Model() { return MergeBoardTexts::Write(View().Services().GridController.GetGrid()); }
    Texts Saved() { return Record().GetGridData(Board->EpisodeId()).Cells.value_or(Texts()); }
    Texts Shown()
    {
        Texts texts;
        for (int y = 0; y < View().Height(); ++y)
            for (int x = 0; x < View().Width(); ++x) texts.push_back(At({x, y}));
        return texts;
    }
    std::string At(Vector2Int cell)
    {
        const PieceViewHandle piece = View().GetCell(cell)->Middle();
        return piece ? NameOf(piece->Id()) : MergeBoardTexts::Empty;
    }
};
