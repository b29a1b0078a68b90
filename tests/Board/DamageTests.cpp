#include "Board/Pieces/DamageLogic.h"
#include "RulesBoard.h"

using namespace Core;

namespace
{
// Launches below a change, each with those it set off.
std::string LaunchesIn(const Change& change)
{
    std::string text;
    for (const Change* sub : change.SubChanges())
    {
        std::string inner = LaunchesIn(*sub);
        const auto* launch = As<LaunchChange>(sub);
        if (launch)
            text += std::to_string(launch->BoosterPiece.Index->X) + std::to_string(launch->BoosterPiece.Index->Y) +
                    "(" + inner + ")";
        else text += inner;
    }
    return text;
}
}  // namespace

TEST(Damage, ASweepIsFeltOnceUnlessThePieceCountsCells)
{
    struct Case
    {
        const char* Box;
        int Health;
    };
    for (const Case& c :
        std::vector<Case>{
            {R"("Box02": {"base": "Box01", "HealthData": {"Health": 5}})", 4},
            {R"("Box02": {"base": "Box01", "HealthData": {"Health": 5}, "DamageData": {"DamagePerCell": true}})", 2},
            {R"("Box02": {"base": "Box01", "HealthData": {"Health": 5}, "DamageData": {"DamageType": ["Booster"]}})",
                5},
            {R"("Box02": {"base": "Box01", "HealthData": {"Health": 5}, "DamageData": {"DamageType": ["NearMatch", "OnlyDamagerPiece"], "Damager": "Red"}})",
                5},
            {R"("Box02": {"base": "Box01", "HealthData": {"Health": 5}, "DamageData": {"DamageType": ["NearMatch", "OnlyDamagerPiece"], "Damager": "Blue"}})",
                4},
        })
    {
        // An arch around the box
        RulesBoard board({"b b b", "b X b", "g r g"},
            {.Pieces = c.Box, .Shapes = R"({"ShapeRecipes": [{"Type": "Plus", "Cells": ["#@#", "#.#"]}]})"});
        std::vector<GridAnalyzer::Shape> shapes;
        board.Analyzer().FindAllValidMatches(board.Grid(), shapes);
        ASSERT_EQ(shapes.size(), 1u);
        board.Destroyer().ApplyDetectedShape(*shapes[0], true);
        EXPECT_EQ(board.At(1, 1).Health, c.Health) << c.Box;
    }
}

TEST(Damage, LayersAreHitDownToTheFirstBlocker)
{
    struct Case
    {
        const char* Cell;
        const char* Hit;
    };
    for (const Case& c : std::vector<Case>{
             {"bCG", "Chain1 "}, {"bNG", "FlowerGrass Blue Grass01 "}, {"xG", "Box01 "}, {"bG", "Blue Grass01 "}})
    {
        RulesBoard board({std::string(c.Cell) + " r", "g r"},
            {.Signs = R"({"Bottom": {"G": "Grass01"}, "Top": {"C": "Chain1", "N": "FlowerGrass"}})",
                .Pieces = R"("FlowerGrass": {"base": "Grass01", "Layer": "Forground"})"});
        ChangeList changes;
        std::string hit;
        std::map<PieceInstanceId, PieceId, decltype([](auto a, auto b) { return a.Value < b.Value; })> kinds;
        board.Grid().GetCell(0, 0)->ForEachPiece([&](PieceData& piece) { kinds[piece.UniqueId] = piece.Id; });
        board.Destroyer().Damage(board.Grid().GetCell(0, 0), {DamageType::Booster}, changes);
        for (Change* change : changes) hit += NameOf(kinds[As<DestroyChange>(change)->Piece.Id]) + " ";
        EXPECT_EQ(hit, c.Hit) << c.Cell;
    }

    // This placeholder takes no hit itself, and still shields what lies under it.
    RulesBoard board({"xG r", "g r"}, {.Signs = R"({"Bottom": {"G": "Grass01"}})"});
    board.At(0, 0).Id = PieceId::fakeChildNoDamage;
    ChangeList changes;
    board.Destroyer().Damage(board.Grid().GetCell(0, 0), {DamageType::Booster}, changes);
    EXPECT_TRUE(changes.empty());
}

TEST(Damage, AHitOnAnyCellOfALargePieceIsItsOwn)
{
    RulesBoard board({"C _ r", "_ _ g", "h g r"},
        {.Signs = R"({"Middle": {"C": "Cupboard"}})",
            .Pieces =
                R"("Cupboard": {"base": "Box01", "Size": {"x": 2, "y": 2}, "AutoGenerateChild": true, "HealthData": {"Health": 2}})",
            .Level = R"("Goals": [{"Id": "Cupboard", "Count": 1}])"});
    EXPECT_EQ(board.Grid().GetPiecesCountWithId(PieceId::Cupboard), 4);
    ChangeList changes;
    board.Destroyer().Damage(board.Grid().GetCell(1, 1), {DamageType::Booster, PieceId::Bomb, {77}}, changes);
    board.Destroyer().Damage(board.Grid().GetCell(0, 1), {DamageType::Booster, PieceId::Bomb, {77}}, changes);
    EXPECT_EQ(board.At(0, 0).Health, 1);
    board.Destroyer().Damage(board.Grid().GetCell(1, 0), {DamageType::Booster, PieceId::Bomb, {78}}, changes);
    EXPECT_EQ(board.Grid().GetPiecesCountWithId(PieceId::Cupboard), 0);
    EXPECT_EQ(board.Goals().GetRemainingGoal(PieceId::Cupboard), 0);
}

TEST(Damage, BoostersSetOneAnotherOffFromWithin)
{
    // The row strikes the column rocket and a bomb; the column rocket strikes a second bomb below.
    RulesBoard board({"h i r o g", "g r g r y", "r o y g r", "y g r y g"});
    auto* root = board.Grid().New<NothingChange>();
    root->Add(board.Launcher().Launch(board.At(0, 0)));
    EXPECT_EQ(LaunchesIn(*root), "00(10(12())30())");
    EXPECT_FALSE(GridAnalyzer::IsBoosterInGrid(board.Grid()));
}

TEST(Damage, AWaitingBoosterIsHitWithoutHarm)
{
    RulesBoard board({"D g r", "g r g", "r g y"},
        {.Signs = R"({"Middle": {"D": "Stone"}})",
            .Pieces = R"("Stone": {"base": "Bomb", "BoosterData": {"AutoLaunch": true, "AutoLaunchTimer": 3}})"});
    ChangeList changes;
    board.Destroyer().Damage(board.Grid().GetCell(0, 0), {DamageType::Booster}, changes);
    EXPECT_EQ(changes, (ChangeList{nullptr}));
    EXPECT_EQ(board.At(0, 0).LaunchTimer, 3);
}

// The blue piece completes a match and is gone before the disco asks for its colour.
TEST(Damage, ADiscoTakesTheColourOfAPieceThatWasMatchedAway)
{
    RulesBoard board({"d b r g", "b r b r", "b g r b", "g r g r"});
    Change* change = nullptr;
    ASSERT_TRUE(board.Rules().Drag({1, 0}, {0, 0}, change));
    EXPECT_EQ(board.Grid().GetPiecesCountWithId(PieceId::Blue), 0);
    EXPECT_EQ(board.Picture(), (std::vector<std::string>{"_ _ r g", "_ r _ r", "_ g r _", "g r g r"}));
}

TEST(Damage, PropellersDrawOnceForTheTargetAndOnceForEachFurtherGoal)
{
    struct Case
    {
        const char* Goals;
        std::vector<std::string> Rows;
        int Draws;
        const char* Target;
    };
    for (const Case& c : std::vector<Case>{
             {R"({"Id": "Box01", "Count": 3})", {"q g r x", "g r g r", "r g r g", "g r g r"}, 1, "30"},
             {R"({"Id": "Box02", "Count": 3}, {"Id": "Box03", "Count": 3})",
                 {"q g r g", "g r g r", "r g r g", "g r g X"}, 2, "33"},
         })
    {
        RulesBoard board(c.Rows, {.Level = std::string(R"("Goals": [)") + c.Goals + "]"});
        Random expected(100);
        for (int draw = 0; draw < c.Draws; ++draw) expected.Next();
        const LaunchChange* launch = board.Launcher().Launch(board.At(0, 0));
        ASSERT_TRUE(launch && launch->TargetPiece);
        EXPECT_EQ(
            std::to_string(launch->TargetPiece->Index->X) + std::to_string(launch->TargetPiece->Index->Y), c.Target);
        EXPECT_EQ(board.Random().SaveState(), expected.SaveState());
    }
}

// The rules of the next three tests are used by none of the game's own pieces, but are open to a designer.

TEST(Damage, APartMayTakeItsOwnerWithIt)
{
    RulesBoard board({"KS K r", "g r g"},
        {.Signs = R"({"Middle": {"K": "ShelfChild"}, "ParentMiddle": {"S": "ShelfParent"}})",
            .Pieces = R"("ShelfParent": {"base": "Box01", "Layer": "ParentMiddle", "ShowChildren": true},
                "ShelfChild": {"base": "Box01", "HealthData": {"Health": 2}, "DamageData": {"DestroyParentOnDestroy": true}})",
            .Level =
                R"("NewChildData": [{"ParentId": "ShelfParent", "ChildrenCoord": {"Start": [0, 0], "End": [1, 0]}}])"});
    ChangeList changes;
    board.Destroyer().Damage(board.Grid().GetCell(1, 0), {DamageType::Booster}, changes);
    EXPECT_EQ(board.At(1, 0).Health, 1);
    EXPECT_EQ(board.Grid().GetCell(0, 0)->ParentMiddle()->Health, 1);
    board.Destroyer().Damage(board.Grid().GetCell(1, 0), {DamageType::Booster}, changes);
    EXPECT_EQ(board.Picture()[0], "_ _ r");
    EXPECT_EQ(board.Grid().GetCell(0, 0)->ParentMiddle(), nullptr);
}

// The purple piece leaves a box that the sweep which removed it cannot hurt, although the box counts every cell.
TEST(Damage, WhatIsLeftBehindMayRaiseAGoalAndKnowItsDamagers)
{
    RulesBoard board({"p r", "g r"}, {.Pieces = R"("Box02": {"base": "Box01", "HealthData": {"Health": 5},
                    "DamageData": {"DamagePerCell": true, "CheckParentDamagers": true}},
                "Purple": {"base": "Blue", "InstantiateOnDestroy": {"PieceIdBound": "Box02", "LayerBound": "Middleground",
                    "LockDamageOnInstantiate": false, "LockDamageOnInstantiateOnlyForLastDamager": true,
                    "UpdateTargetOnInstantiate": true, "TargetPieceId": "Box02"}})",
                                         .Level = R"("Goals": [{"Id": "Box02", "Count": 1}])"});
    ChangeList changes;
    for (int damager : {7, 7, 8, 8})
        board.Destroyer().Damage(board.Grid().GetCell(0, 0), {DamageType::Booster, PieceId::Bomb, {damager}}, changes);
    EXPECT_EQ(board.At(0, 0).Health, 3);
    EXPECT_EQ(board.Goals().GetRemainingGoal(PieceId::Box02), 2);
    EXPECT_TRUE(changes[0]->GetAllPiecesToCreate()[0].UpdateTarget);
}

// None is lost, or a goal could not be reached any more: not where the other has just put one, nor when hardly a piece
// is left to stand on.
TEST(Damage, TwoPiecesLeaveTheirGrassSideBySide)
{
    for (const char* below : {"_ _ _ _ _", "_ _ r _ _", "r g r g r"})
    {
        SCOPED_TRACE(below);
        RulesBoard board({"T T _ _ _", below}, {.Signs = R"({"Middle": {"T": "Box03"}})",
                                                   .Pieces = R"("Grass01": {"Type": "Target", "Layer": "Background"},
                "Box03": {"base": "Box01", "InstantiateOnDestroy": {"ExistenceType": "Real", "InitOnRandomPos": true,
                    "PieceIdBound": "Grass01", "LayerBound": "Background", "PieceIdRandom": "Grass01",
                    "LayerRandom": "Background", "RandomItemNo": 4, "LockDamageOnInstantiate": true}})"});
        LogWatch heard;
        ChangeList changes;
        for (int x : {0, 1}) board.Destroyer().Damage(board.Grid().GetCell(x, 0), {DamageType::Booster}, changes);
        int grass = 0;
        for (int x = 0; x < 5; ++x)
            for (int y : {0, 1}) grass += board.Grid().GetCell(x, y)->GetPiece(PieceLayer::Background) != nullptr;
        EXPECT_EQ(grass, 10);
        EXPECT_EQ(heard.Faults(), "");
    }
}

// The box is struck when its neighbour, where a rocket would lie, has gone already. A match of three makes none.
TEST(Damage, AMatchKeepsAPlaceForItsBooster)
{
    struct Case
    {
        const char *Match, *Left;
    };
    for (const Case& c : {Case{"b b b b", "_ _ i _"}, Case{"r b b b", "r _ p _"}})
    {
        SCOPED_TRACE(c.Match);
        RulesBoard board({c.Match, "r g r x", "g r g r"},
            {.Pieces = R"("Box01": {"base": "Chain1", "Layer": "Middleground", "InstantiateOnDestroy":
                {"PieceIdBound": "Purple", "LayerBound": "Middleground", "XBound": [-1, 1], "YBound": [-1, 1]}})"});
        LogWatch heard;
        std::vector<GridAnalyzer::Shape> shapes;
        board.Analyzer().FindAllValidMatches(board.Grid(), shapes);
        board.Destroyer().ApplyDetectedShape(*shapes.at(0), true);
        EXPECT_EQ(board.Picture(), (std::vector<std::string>{c.Left, "r g p p", "g r p p"}));
        EXPECT_EQ(heard.Faults(), "");
    }
}

TEST(Damage, ABoosterLaunchesTheChildrenThatItCarries)
{
    RulesBoard board({"g r g", "r o r", "g r g"},
        {.Pieces = R"("Bomb": {"base": "Blue", "Type": "Booster", "BoosterData": {"DamageType": ["LaunchChildBoosters"],
            "Children": [{"DamageType": ["Horizontal"], "Power": 1}, {"DamageType": ["Vertical"], "Power": 1}]}})"});
    EXPECT_EQ(LaunchesIn(*board.Launcher().Launch(board.At(1, 1))), "11()11()");
    EXPECT_EQ(board.Picture(), (std::vector<std::string>{"g _ g", "_ _ _", "g _ g"}));
}

TEST(Damage, APieceAloneJudgesByItsMaskAndItsDamagers)
{
    RulesBoard board({"x r", "g r"});
    DamageLogic box(board.At(0, 0));
    EXPECT_TRUE(box.CanBeDamaged(DamageType::Booster, PieceId::Bomb, PieceInstanceId::None));
    EXPECT_FALSE(box.CanBeDamaged(DamageType::Match, PieceId::Red, PieceInstanceId::None));
    board.At(0, 0).IsDeactivated = true;
    EXPECT_FALSE(box.CanBeDamaged(DamageType::Booster, PieceId::Bomb, PieceInstanceId::None));
    EXPECT_TRUE(box.CanBeDamaged(DamageType::PowerUp, PieceId::None, {7}));
    EXPECT_FALSE(box.CanBeDamaged(DamageType::PowerUp, PieceId::None, {7}));
}

// Templates that feed on themselves must end, and say so.
TEST(Damage, EndlessChainsEnd)
{
    struct Case
    {
        const char* Piece;
        const char* Fault;
    };
    for (const Case& c :
        std::vector<Case>{
            {R"("Box03": {"base": "Box01", "InstantiateOnDestroy": {"PieceIdBound": "Box03", "LayerBound": "Middleground",
                 "XBound": {"x": -1, "y": 1}, "YBound": {"x": -1, "y": 1}, "LockDamageOnInstantiate": false}})",
                "without end"},
            {R"("Box03": {"base": "Box01", "InstantiateOnDestroy": {"PieceIdBound": "BombInSky", "LayerBound": "Forground"}},
                 "BombInSky": {"base": "Bomb", "Layer": "Sky", "BoosterData": {"AutoLaunch": true},
                     "InstantiateOnDestroy": {"PieceIdBound": "BombInSky", "LayerBound": "Forground", "XBound": {"x": 0, "y": 1}}})",
                "maximumIterations"},
        })
    {
        RulesBoard board({"r g r g", "g T T r", "r T T g", "g r g r"},
            {.Signs = R"({"Middle": {"T": "Box03"}})", .Pieces = c.Piece});
        LogWatch heard;
        ChangeList changes;
        board.Destroyer().Damage(board.Grid().GetCell(1, 1), {DamageType::Booster}, changes);
        board.Movement().Fill(nullptr, true, true, false);
        EXPECT_NE(heard.Faults().find(c.Fault), std::string::npos);
    }
}

// Neither the view nor a rollback may wait for hits that never come.
TEST(Damage, AWholePieceThatMakesRoomGoesAtOnce)
{
    RulesBoard board({"xG r", "g r"}, {.Signs = R"({"Bottom": {"G": "Grass02"}})",
                                          .Pieces = R"("Grass02": {"base": "Grass01", "HealthData": {"Health": 2}},
                "Box01": {"base": "Chain1", "Layer": "Middleground", "InstantiateOnDestroy": {"ExistenceType": "Real",
                    "InitOnBound": true, "PieceIdBound": "Grass01", "LayerBound": "Background"}})"});
    ChangeList changes;
    board.Destroyer().Damage(board.Grid().GetCell(0, 0), {DamageType::Booster}, changes);
    int forced = 0;
    for (Change* change : changes)
        for (const DestroyChange* removal : change->GetSubChangesOfType<DestroyChange>(true))
            forced += removal->ForceDestroy;
    EXPECT_EQ(forced, 1);
}
