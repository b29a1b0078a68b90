#include "Board/Matching/HintCoordinate.h"
#include "RulesBoard.h"

using namespace Core;

namespace
{
std::string TextOf(Vector2Int at) { return std::to_string(at.X) + std::to_string(at.Y); }
}  // namespace

TEST(Rules, ADragIsAMoveAFailureOrNothing)
{
    const std::vector<std::string> rows{"b r x h", "g _ bC g", "b y r -", "b g y r"};
    struct Case
    {
        Vector2Int From, To;
        const char* Answer;
        const char* From1;
        const char* To1;
    };
    for (const Case& c : std::vector<Case>{
             {{0, 1}, {1, 1}, "MoveFailed", "01", "11"},  // completes nothing in the empty cell
             {{1, 0}, {1, 1}, "MoveFailed", "10", "11"},
             {{0, 1}, {0, 0}, "ValidMove", "01", "00"},   // the other piece completes a line
             {{0, 0}, {2, 3}, "ValidMove", "00", "01"},   // a long drag is its first step, in doubt down
             {{1, 0}, {3, 1}, "MoveFailed", "10", "31"},  // whose first step must be possible
             {{1, 0}, {2, 0}, "MoveFailed", "10", "20"},
             {{1, 3}, {1, 2}, "MatchFailed", "13", "12"},
             {{3, 1}, {3, 2}, "MoveFailed", "31", "32"},  // a hole
             {{0, 0}, {-1, 0}, "MoveFailed", "00", "-10"},
             {{2, 0}, {1, 0}, "none", "", ""},  // a box
             {{2, 1}, {2, 2}, "none", "", ""},  // under a chain
             {{-1, 0}, {0, 0}, "none", "", ""},
         })
    {
        RulesBoard board(rows, {.Signs = R"({"Top": {"C": "Chain1"}})"});
        auto before = board.Picture();
        Change* change = nullptr;
        bool moved = board.Rules().Drag(c.From, c.To, change);
        std::string place = c.From.ToString() + " to " + c.To.ToString();
        EXPECT_EQ(change ? NameOf(change->Type) : "none", c.Answer) << place;
        EXPECT_EQ(moved, c.Answer == std::string("ValidMove")) << place;
        if (!moved) EXPECT_EQ(board.Picture(), before) << place;
        if (!change) continue;
        const auto* swap = As<SwapChange>(change);
        EXPECT_EQ(TextOf(*swap->From().Index), c.From1) << place;
        EXPECT_EQ(TextOf(*swap->To().Index), c.To1) << place;
    }
}

// From either side: the finger may begin on the piece or in the empty cell.
TEST(Rules, AnEmptyCellTakesABoosterAndWhatCompletesALine)
{
    for (auto [from, to] : {std::pair<Vector2Int, Vector2Int>{{0, 0}, {0, 1}}, {{0, 1}, {0, 0}}})
        for (auto [sign, first, second] : {std::tuple("b", "_ g r", "_ _ _"), {"o", "_ _ r", "_ _ b"}})
        {
            RulesBoard board({std::string(sign) + " g r", "_ b b", "g r g"});
            Change* change = nullptr;
            ASSERT_TRUE(board.Rules().Drag(from, to, change));
            EXPECT_EQ(NameOf(change->Type), "ValidMove");
            EXPECT_EQ(board.Picture()[0], first);
            EXPECT_EQ(board.Picture()[1], second);
        }
}

TEST(Rules, TwoPropellersFlyAsThree)
{
    RulesBoard board({"q q g", "r g r", "g r g"},
        {.Pieces =
                R"("PropellerInSky": {"base": "Propeller", "Layer": "Sky", "BoosterData": {"DamageType": ["TargetOrRandom"]}})"});
    Change* change = nullptr;
    ASSERT_TRUE(board.Rules().Drag({0, 0}, {1, 0}, change));
    std::string told;
    for (const Change* sub : change->SubChanges())
    {
        told += NameOf(sub->Type) + " ";
        if (const auto* launch = As<LaunchChange>(sub)) EXPECT_TRUE(launch->IsPropellerPropeller);
    }
    EXPECT_EQ(told, "Launch CreatePiece Launch CreatePiece Launch ");
    EXPECT_EQ(As<MergeChange>(change)->CreatedBooster.Index, (Vector2Int{1, 0}));
}

TEST(Rules, HintsGoColumnByColumnBoostersFirst)
{
    // A booster in a bow tie stays where it is, and yet another may be dragged onto it. One in chains is out of reach.
    RulesBoard board(
        {"hT o hC", "g g b", "b r g"}, {.Signs = R"({"Top": {"C": "Chain1", "T": "BowTie"}})",
                                           .Pieces = R"("BowTie": {"base": "Chain1", "IsBlocker": false})"});
    std::vector<HintCoordinate> hints;
    board.Analyzer().GetHint(board.Grid(), hints);
    std::string text;
    for (const HintCoordinate& hint : hints)
    {
        text += NameOf(hint.ShapeType) + " " + TextOf(hint.PieceToMove) + ":";
        for (Vector2Int cell : hint.Coordinates) text += " " + TextOf(cell);
        text += "; ";
    }
    EXPECT_EQ(text, "Two 10: 00 10; Three 22: 11 01 21; ");
}

// Two bombs that a disco bomb has made reach the same box.
TEST(Rules, TheBombsOfOneDiscoStrikeAPieceOnceBetweenThem)
{
    RulesBoard board({"_ x x x x", "x x x x x", "x x b X b"},
        {.Pieces =
                R"("DiscoBomb": {"base": "Disco", "BoosterData": {"IsConverter": true, "ConversionPieces": ["Bomb"]}})"});
    PieceData* disco = board.Grid().CreatePiece(PieceId::DiscoBomb, 0, 0);
    ASSERT_TRUE(board.Launcher().Launch(*disco));
    EXPECT_EQ(board.At(3, 2).Health, 4);
    EXPECT_FALSE(GridAnalyzer::IsBoosterInGrid(board.Grid()));
}

// A shelf takes no hit itself: its last part that feels the hit does, and the shelf loses a point with it.
TEST(Rules, AnOwnerIsHurtThroughItsParts)
{
    RulesBoard board({"RS G r", "g r g", "r g r"},
        {.Signs = R"({"Middle": {"R": "PotionRed", "G": "PotionGreen"}, "ParentMiddle": {"S": "PotionParent"}})",
            .Pieces = R"("PotionParent": {"Type": "Target", "Layer": "ParentMiddle", "ShowChildren": true,
                "HealthData": {"Health": 0}, "DamageData": {"DamageType": [], "DestroyChildOnDamage": true}},
            "PotionRed": {"base": "Box01", "DamageData": {"DamageType": ["NearMatch", "OnlyDamagerPiece"], "Damager": "Red", "DestroyChildOnDamage": true}},
            "PotionGreen": {"base": "PotionRed", "DamageData": {"Damager": "Green"}})",
            .Level = R"("NewChildData": [{"ParentId": "PotionParent", "ParentIndex": {"x": 0, "y": 0},
            "ChildrenCoord": {"Start": {"x": 0, "y": 0}, "End": {"x": 1, "y": 0}}}])"});
    const PieceData& owner = *board.Grid().GetCell(0, 0)->ParentMiddle();
    ASSERT_EQ(owner.Health, 2);
    auto hit = [&](int x, PieceId by, int damager) {
        ChangeList changes;
        std::string told;
        board.Destroyer().Damage(board.Grid().GetCell(x, 0), {DamageType::NearMatch, by, {damager}}, changes);
        for (const Change* change : changes) told += NameOf(change->Type) + " ";
        return told + std::to_string(owner.Health);
    };
    EXPECT_EQ(hit(0, PieceId::Blue, 5), "2");
    EXPECT_EQ(hit(1, PieceId::Red, 5), "Destroy Damage 1");  // the red part, though the green one was struck
    EXPECT_EQ(hit(1, PieceId::Green, 5), "1");               // of the same sweep
    EXPECT_EQ(hit(1, PieceId::Green, 6), "Destroy Destroy 0");
}
