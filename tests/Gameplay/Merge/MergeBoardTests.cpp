#include "Common/Dialogs/ToastGift.h"
#include "Common/Progress/AreasCollection.h"
#include "Engine/Data/FullDisk.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include "Gameplay/Merge/MergeGridDataExtension.h"
#include "Gameplay/Merge/MergePrizes.h"
#include "Gameplay/Merge/Rules/MergeCatalogue.h"
#include "MergeWorld.h"
#include <random>

namespace
{
struct MergeBoard : MergeWorld
{
    void TearDown() override { EXPECT_EQ(Errors(), ""); }

    // Each item of a chain is worth twice the one before it.
    static int EggsIn(const Texts& cells, const std::string& chain)
    {
        int eggs = 0;
        for (const std::string& cell : cells)
            if (cell.starts_with(chain)) eggs += 1 << (std::stoi(cell.substr(chain.size())) - 1);
        return eggs;
    }
};
}  // namespace

TEST_F(MergeBoard, ADropMergesMovesOrSendsTheItemHomeAndOnlyAMergeIsAMove)
{
    Open("Episode2");
    const int moves = View().GetRemainingMove();
    const Texts authored = Shown();
    for (Vector2Int refusing : {Vector2Int{3, 2}, {0, 0}, {7, 1}, {1, 1}})  // another item, a lock, outside, itself
    {
        Drag({1, 1}, refusing);
        Rest();
        EXPECT_EQ(Shown(), authored);
    }
    Drag({0, 0}, {2, 2});  // a lock cannot be picked up
    Drag({1, 1}, {2, 0});
    Rest();
    EXPECT_EQ(At({0, 0}), "BlockMid");
    EXPECT_EQ(Saved()[2], "Cake1");
    EXPECT_EQ(View().GetRemainingMove(), moves);

    Drag({2, 0}, {3, 1});
    Rest();
    EXPECT_EQ(Saved()[8], "Cake2");
    EXPECT_EQ(Saved()[2], "Empty");
    EXPECT_EQ(View().GetRemainingMove(), moves - 1);

    for (int egg = 0; egg < 2; ++egg) Tell(NeedMergeItem{"Cake1"});
    Rest();
    Drag({0, 1}, {1, 0});
    Rest();
    EXPECT_EQ(At({1, 0}), "Cake2");
    EXPECT_EQ(Unlocked, Texts{"Cake2"});
}

TEST_F(MergeBoard, AnItemIsDrawnOverThoseOfHigherRowsAlsoAfterAMove)
{
    Open("Episode2");
    const auto drawn = [&] {
        Texts names;
        for (const SceneObject* piece : View().GetCell({4, 0})->Middle()->Owner().Parent()->Children())
            if (piece->IsActive()) names.push_back(NameOf(piece->Get<PieceView>().Id()));
        return names;
    };
    EXPECT_EQ(drawn(), (Texts{"Cake9", "Cake8", "Cake1", "Cake1", "Cake5", "Cake3"}));
    Drag({4, 1}, {2, 3});
    Rest();
    EXPECT_EQ(drawn(), (Texts{"Cake9", "Cake1", "Cake1", "Cake5", "Cake3", "Cake8"}));
}

TEST_F(MergeBoard, AFingerFindsItsCellAlsoWhereOddColumnsStandHigher)
{
    Open("Episode2");
    FromJson(View(), R"({"_cellExtraHeight": 1.5})");
    for (const auto& cell : View().GetCells())
        EXPECT_EQ(View().CellAt(Board->PositionOf(cell->Coord)).ToString(), cell->Coord.ToString());
}

TEST_F(MergeBoard, AnItemThatIsLetGoWhileTheBoardIsBlockedGoesHomeUnselected)
{
    Open("Episode2");
    const Texts authored = Shown();
    Get<Pointer>().Press(Board->PositionOf({1, 1}));
    Step(3);
    Get<Pointer>().MoveTo(Board->PositionOf({3, 1}));
    Step(10);
    Get<MergeCommons>().BlockInput = true;
    Get<Pointer>().Release();
    Rest();
    Get<MergeCommons>().BlockInput = false;
    EXPECT_EQ(View().GetCell(1, 1)->Middle()->GetVisualParent().LocalPosition(), Vector3());

    Drag({3, 1}, {3, 1});  // would merge with an item that were still selected
    Rest();
    EXPECT_EQ(Shown(), authored);
}

TEST_F(MergeBoard, AFullBoardRefusesEggsAndGemsNeedNoBoard)
{
    Open("Episode2");
    int placed = 0, answers = 0;
    Get<Topic<AddMergeItem>>().Subscribe(Context->Life(), [&](const AddMergeItem& answer) {
        placed += answer.Successful;
        ++answers;
    });
    for (const char* unknown : {"Pie", "7"}) Tell(NeedMergeItem{unknown});
    for (int egg = 0; egg < 15; ++egg) Tell(NeedMergeItem{"Cake1"});
    EXPECT_EQ(placed, 11);
    EXPECT_EQ(answers, 17);

    Board->Dispose();
    Tell(NeedMergeItem{.ItemId = "Gem", .Count = 3, .Target = Context->Owner()});
    EXPECT_TRUE(Find<ToastGift>());
    EXPECT_THROW(Context->Create("ComingSoon"), std::out_of_range);
}

TEST_F(MergeBoard, TheMagnetTakesEachChainToItsEndWithTheEggsOfItsEpisode)
{
    const struct
    {
        std::string Episode, Chain;
        int Eggs;
    } cases[] = {{"Episode2", "Cake", 106}, {"Episode1.5", "Wheat", 42}, {"Episode1", "MP", 106}};
    for (const auto& [episode, chain, eggs] : cases)
    {
        Open(episode);
        Unlocked.clear();
        for (bool active : {true, false, true}) Tell(NeedAutoMergeUpdate{active});  // still one loop
        for (int left = eggs; left > 0; Step(30)) left -= View().AddPiece(chain + "1");
        EXPECT_TRUE(StepUntil([&] { return Unlocked.size() == 9; }, 60)) << episode;
        EXPECT_EQ(std::ranges::count(Shown(), chain + "10"), 1);
        EXPECT_EQ(EggsIn(Saved(), chain), 512);
        EXPECT_TRUE(MergeGridDataExtension::IsEpisodeCompleted(Record(), Get<AreasCollection>(), episode));
    }
    Record().IncrementMiniGamePlayCount("Episode2");
    EXPECT_EQ(
        MergeGridDataExtension::GetNotPlayedMiniGameIndexes(Record(), Get<AreasCollection>()), (std::vector{0, 2}));
}

TEST_F(MergeBoard, HastyFingersEggsMagnetAndClosingLoseNothing)
{
    std::mt19937 random(7);
    auto anyCell = [&] { return Vector2Int{int(random() % 6), int(random() % 4)}; };
    Open("Episode2");
    int eggs = EggsIn(Model(), "Cake");
    Get<Topic<AddMergeItem>>().Subscribe(Context->Life(), [&](const AddMergeItem& egg) { eggs += egg.Successful; });
    for (int round = 0; round < 12; ++round)
    {
        for (int action = 0; action < 60; ++action)
        {
            if (random() % 5 == 0 && eggs < 500) Tell(NeedMergeItem{"Cake1"});
            if (random() % 15 == 0) Tell(NeedAutoMergeUpdate{random() % 2 == 0});
            if (random() % 25 == 0) Tell(NeedTileUnlock{{{0, 0}}, "Episode1"});
            Drag(anyCell(), anyCell(), int(random() % 3) + 1);
        }
        if (round % 2 == 0) Open("Episode2");  // in the middle of whatever plays
        Tell(NeedAutoMergeUpdate{false});
        Step(90);
        Rest();
        ASSERT_EQ(Shown(), Model());
        ASSERT_EQ(Saved(), Model());
        ASSERT_EQ(EggsIn(Saved(), "Cake"), eggs);
        ASSERT_EQ(View().Rebuilds(), 0);
        for (const auto& cell : View().GetCells())
            if (const PieceViewHandle piece = cell->Middle())
                ASSERT_LT((piece->GetVisualParent().Position() - Board->PositionOf(cell->Coord)).SquaredLength(), 1);
    }
    EXPECT_EQ(At({0, 0}), "BlockMid");
}

TEST_F(MergeBoard, AFirstUnlockIsKeptWhenTheBoardClosesDuringItsMerge)
{
    Open("Episode2");
    Tell(NeedMergeItem{"Cake1"});  // the merge is announced only after this egg has landed
    View().Swap({1, 1}, {3, 1});
    Step(2);
    EXPECT_TRUE(Unlocked.empty());
    Board->Dispose();
    Step(30);
    Start();
    ShowPlace();
    Open("Episode2");
    EXPECT_TRUE(Record().GetItemData("Episode2", "Cake2"));
    EXPECT_EQ(At({3, 1}), "Cake2");
    EXPECT_EQ(At({0, 1}), "Cake1");
}

TEST_F(MergeBoard, OnlyWhatIsPlayedIsSavedAndAFailureIsToldAsOne)
{
    Open("Episode1.5");
    Open("Episode2");  // the first has merely been looked at
    EXPECT_EQ(Record().GetGridData("Episode1.5").Cells, Texts());

    Lines.Lines.clear();
    {
        const FullDisk full;
        Tell(NeedMergeItem{"Cake1"});
        Step(10);
    }
    const auto isLogged = [&](const char* text) {
        return std::ranges::any_of(Lines.Lines, [&](const auto& line) { return line.Text == text; });
    };
    EXPECT_TRUE(isLogged("failed to save grid data"));
    EXPECT_FALSE(isLogged("saved Succsessfully"));
    Lines.Lines.clear();  // the disk's own errors
}

TEST_F(MergeBoard, ABoardThatAnotherDeviceHasPlayedOnIsNotWrittenOver)
{
    Open("Episode2");
    Tell(NeedMergeItem{"Cake1"});
    EXPECT_FALSE(Board->IsOutdated());

    Texts newer = Saved();
    std::ranges::replace(newer, "Cake1", "Cake5");
    Record().SetGridData("Episode2", newer, -1);
    EXPECT_TRUE(Board->IsOutdated());
    bool isEggPaid = false;
    Get<Topic<AddMergeItem>>().Subscribe(Context->Life(), [&](const AddMergeItem& egg) { isEggPaid = egg.Successful; });
    Tell(NeedMergeItem{"Cake1"});
    EXPECT_FALSE(isEggPaid);
    Open("Episode2");
    EXPECT_EQ(Saved(), newer);
    EXPECT_EQ(Model(), newer);
}

TEST_F(MergeBoard, ATileOpensOnceAndTakesTheNextEggEvenWhileItsLockBreaks)
{
    Open("Episode2");
    Tell(NeedTileUnlock{{{0, 0}, {9, 9}}, "Episode2"});
    Step(2);
    Tell(NeedMergeItem{"Cake1"});
    Tell(NeedTileUnlock{{{0, 0}}});
    Drag({1, 1}, {2, 2}, 1);
    Rest();
    EXPECT_EQ(At({0, 0}), "Cake1");
    EXPECT_EQ(Shown(), Saved());
    EXPECT_EQ(View().Rebuilds(), 0);
}

TEST_F(MergeBoard, ACompletedBoardTurnsItsItemsIntoGemsOnceAndKeepsTheLast)
{
    Record().SetItemUnlocked("Episode2", "Cake10");
    const int gems = Get<UserWallet>()["Gem"];
    Board->Dispose();
    Board = Context->Create("Episode2");
    Step(30);  // closed half-way
    Open("Episode2");
    Rest();
    EXPECT_EQ(Get<UserWallet>()["Gem"], gems + 1 + 1 + 3 + 5 + 8 + 9);
    EXPECT_EQ(EggsIn(Model(), "Cake"), 512);
    EXPECT_EQ(At({0, 1}), "Cake10");
}

TEST_F(MergeBoard, TheLessonsLeadToTheThirdItemAndGoOnAfterClosing)
{
    auto waitForLesson = [&] { return StepUntil([&] { return Find<TutorialHand>() != nullptr; }, 3); };
    auto follow = [&](Vector2Int from, Vector2Int to) {
        ASSERT_TRUE(waitForLesson());
        Step(70);
        Drag(from, to);
        Step(30);
    };
    ASSERT_TRUE(waitForLesson());
    const Texts authored = Shown();
    Drag({1, 1}, {2, 2});
    Drag({4, 0}, {2, 2});
    Rest();
    EXPECT_EQ(Shown(), authored);

    follow({1, 1}, {3, 1});
    EXPECT_FALSE(Get<MergeCommons>().TutorialActive);
    Tell(NeedMergeItem{"MP1"});
    Open("Episode1");
    Tell(NeedMergeItem{"MP1"});
    follow({0, 1}, {1, 0});
    follow({1, 0}, {3, 1});
    Step(70);
    EXPECT_EQ(At({3, 1}), "MP3");
    EXPECT_FALSE(Get<MergeCommons>().TutorialActive);
    for (const char* mark : {"MergeTutorial0", "MergeTutorial3", "MergeTutorial4"})
        EXPECT_EQ(Get<PlayerPrefsPro>().GetInt(mark), 1) << mark;
}

TEST_F(MergeBoard, ASavedBoardOpensWithWhatCanBeRead)
{
    Core::LevelData level(2, 2);
    using enum Core::GridCellType;
    level.GridInit[0] = {{.Middle = BlockMid}, {.Middle = None}};  // a lock over a hole
    level.GridInit[1] = {{.Middle = Empty}, {.Middle = MP1}};
    const struct
    {
        const char* Why;
        Texts Saved;
        MergeBoardTexts::Tiles Tiles;
        Texts Read;
    } cases[] = {
        {"nothing saved", {}, {{{0, 0}}, {}}, {"BlockMid", "Empty", "None", "MP1"}},
        {"too short", {"MP3", "MP2"}, {}, {"MP3", "MP2", "None", "MP1"}},
        {"too long, with an item in the hole", {"Empty", "Empty", "MP2", "Empty", "MP5"}, {},
            {"Empty", "Empty", "None", "Empty"}},
        {"no items", {"Cupboard", "None", "", "?"}, {}, {"Empty", "Empty", "None", "Empty"}},
        {"an item on a locked tile", {"MP2"}, {{{0, 0}}, {}}, {"BlockMid", "Empty", "None", "MP1"}},
        {"opened while away", {"BlockMid", "BlockMid"}, {{{1, 0}}, {{0, 0}}}, {"Empty", "BlockMid", "None", "MP1"}},
        {"a stray lock, when none is left", {"Empty", "BlockMid"}, {}, {"Empty", "Empty", "None", "MP1"}},
    };
    for (const auto& one : cases)
        EXPECT_EQ(MergeBoardTexts::Read(one.Saved, level, *Get<MergeCatalogue>().Recipes, one.Tiles), one.Read)
            << one.Why;
}

TEST_F(MergeBoard, BoardsThatCannotBePlayedAreToldWithTheirFile)
{
    MergeCatalogue catalogue = Get<MergeCatalogue>();
    EXPECT_EQ(catalogue.FindFaults(Get<AreasCollection>(), Get<MergePrizes>()), Texts());
    EXPECT_EQ(catalogue.FindFaults(Get<AreasCollection>(), MergePrizes()).size(), 27u);

    auto& board = catalogue.Episodes.find("Episode2")->second;
    Core::LevelData level = *board.LevelData;
    level.Goals.clear();
    level.SetMoveCount(30);
    std::swap(level.GridInit[0][0], level.GridInit[1][0]);
    board.LevelData = std::make_shared<Core::LevelData>(level);
    const Texts faults = catalogue.FindFaults(Get<AreasCollection>(), Get<MergePrizes>());
    ASSERT_EQ(faults.size(), 4u);
    EXPECT_TRUE(faults[0].starts_with("merge-board/boards.json, the LevelData of Episode2: MoveCount"));
}
