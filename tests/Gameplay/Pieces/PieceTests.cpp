#include "Engine/Draw/Sprite.h"
#include "Gameplay/Pieces/Effects/PeriodicShake.h"
#include "Gameplay/Pieces/Health/PieceHealthText.h"
#include "PieceWorld.h"

using enum Core::PieceId;

namespace
{
// A piece whose motions write down when they begin. The assets of the game do not matter here.
struct Motioned : PieceWorld
{
    static std::string Plays(const char* state, const char* more = "")
    {
        return Format(
            R"({{"name": "{0}", "components": [{{"type": "PieceAnimationData", "State": "{0}"{1}}, {{"type": "Timeline"},
            {{"type": "ActionClip", "Target": "Notes", "Action": "Write", "Value": "{0}", "Length": 0.5}]})",
            state, more);
    }
    PieceAnimationController& Make()
    {
        std::string text =
            R"({"name": "Piece", "components": [{"type": "PieceView"}, {"type": "PieceAnimationController"}],
            "children": [{"name": "Notes", "components": [{"type": "Journal"}]}, )" +
            Plays("Idle") + "," + Plays("Hit") + "," + Plays("Launch") + "," + Plays("Sit") + "," + Plays("Destroy") +
            "," + Plays("Damage", R"(, "ManualWaitTime": true, "WaitTimeMillisecond": 300)") + "," +
            Plays("Merge", R"(, "DynamicWaitTime": true, "MaxDynamicWaitTime": 2)") + "]}";
        Template look("piece", Json::Parse(text), Level->Get<ComponentTypes>());
        Journal::Lines.clear();
        return look.Copy(*Level, Level->Get<SceneTree>().Root()).Get<PieceAnimationController>();
    }
    using Lines = std::vector<std::string>;
};

TEST_F(Motioned, OnlyTheLatestPlayLeadsBackToRest)
{
    using enum PieceAnimation;
    auto& piece = Make();
    Task<> overtaken = piece.Play(Hit), last = piece.Play(Destroy);
    Step(1.5);
    EXPECT_EQ(Journal::Lines, (Lines{"Hit", "Destroy", "Idle"}));
    EXPECT_EQ(overtaken.Status(), TaskStatus::Succeeded);
    EXPECT_EQ(last.Status(), TaskStatus::Succeeded);

    Journal::Lines.clear();
    piece.Play(Hit).Forget();  // the same one twice is overtaken as well
    Step(0.2);
    piece.Play(Hit).Forget();
    Step(0.4);
    EXPECT_EQ(Journal::Lines, (Lines{"Hit", "Hit"}));

    piece.KillCurrent();  // to the pool in the middle of a play, or of a wait for one
    piece.Play(Merge).Forget();
    piece.KillCurrent();
    Journal::Lines.clear();
    Step(3);
    EXPECT_EQ(Journal::Lines, Lines{});

    piece.Play(Launch).Forget();
    Step(1);
    piece.Play(Sit).Forget();
    EXPECT_EQ(piece.CurrentState(), Launch) << "what was launched neither sits nor rests";
    EXPECT_EQ(Journal::Lines, Lines{"Launch"});
    piece.KillCurrent();
    piece.Play(Sit).Forget();
    EXPECT_EQ(Journal::Lines, (Lines{"Launch", "Sit"}));
    EXPECT_EQ(Log.Faults(), "");
}

TEST_F(Motioned, PlaysLastAsLongAsTheyCount)
{
    using enum PieceAnimation;
    auto& piece = Make();
    Task<> fixed = piece.Play(Damage);
    Step(0.25);
    EXPECT_EQ(fixed.Status(), TaskStatus::Pending);
    Step(0.1);
    EXPECT_EQ(fixed.Status(), TaskStatus::Succeeded);

    Journal::Lines.clear();
    piece.Play(Merge).Forget();
    Step(1);
    EXPECT_EQ(Journal::Lines, Lines{}) << "it waits for its signal";
    piece.Find(Merge)->SetDynamicWaitCompleted();
    Step(0.05);
    EXPECT_EQ(Journal::Lines, Lines{"Merge"});

    CancelSource source;
    Task<> cancelled = piece.Play(Hit, source.Token());
    Journal::Lines.clear();
    source.Cancel();
    Step(2);
    EXPECT_EQ(cancelled.Status(), TaskStatus::Succeeded);
    EXPECT_EQ(Journal::Lines, Lines{}) << "a cancelled play leads nowhere";
}

TEST_F(Motioned, AnInterruptedOneStaysOrIsShownAtItsEnd)
{
    using enum PieceAnimation;
    auto& piece = Make();
    auto& hit = *piece.Find(Hit);
    auto placeAfterInterruption = [&](PieceAnimCancelBehaviour behaviour) {
        hit.CancelBehaviour = behaviour;
        piece.Play(Hit).Forget();
        Step(0.2);
        piece.Play(Destroy).Forget();
        return hit.Director->Place();
    };
    EXPECT_NEAR(placeAfterInterruption(PieceAnimCancelBehaviour::Kill), 0.2, 0.02);
    EXPECT_EQ(placeAfterInterruption(PieceAnimCancelBehaviour::Complete), hit.Director->Length());
}

TEST_F(PieceWorld, TheNextPieceLooksLikeANewOne)
{
    PieceView& view = Create(Blue, 1);
    SceneObject& object = view.Owner();
    auto& picture = *object.FindInChildren<Sprite>();
    PieceViewHandle old(view);
    auto looks = [&] {
        return std::tuple(picture.Owner().WorldScale(), picture.Owner().Position() - object.Position(),
            picture.Owner().Rotation(), picture.Tint, picture.Glow, picture.Order, picture.Owner().IsActive());
    };
    auto fresh = looks();

    view.Root = view;
    view.IsMovingByFill = true;
    view.SetLayerAndOrder("Sky", 50);
    view.AnimationController()->Play(PieceAnimation::PreDestroy).Forget();
    Step(0.05);
    view.AnimationController()->Play(PieceAnimation::Destroy).Forget();
    Step(0.1);
    view.GetVisualParent().SetLocalPosition({3, 3, 0});
    picture.Owner().SetActive(false);
    ASSERT_NE(looks(), fresh);
    object.Dispose();
    EXPECT_FALSE(old.IsValid());

    PieceView& next = Create(Blue, 2);
    ASSERT_EQ(&next, &view);
    Step();
    EXPECT_EQ(looks(), fresh);
    EXPECT_FALSE(next.Root || next.IsMovingByFill || old.IsValid());
    EXPECT_EQ(next.AnimationController()->CurrentState(), PieceAnimation::Idle);
    EXPECT_EQ(next.PrevCoord, PieceView::NoCell);
}

TEST_F(PieceWorld, TellsWhereItDiffersFromTheModel)
{
    PieceView& view = Create(Box02, 7);
    view.SetCoord({2, 3});
    struct Case
    {
        std::string Reason;
        std::function<void(Core::PieceData&)> Change;
    };
    for (const auto& [reason, change] : std::vector<Case>{
             {"", [](auto&) {}},
             {"Health is not match", [](auto& piece) { piece.Health = 1; }},
             {"Health is not match", [](auto& piece) { piece.HasHealth = false; }},
             {"",
                 [](auto& piece) {
                     piece.Id = BlockMid, piece.Health = 1, piece.Coord = {0, 0};
                 }},
             {"_id is not match", [](auto& piece) { piece.Id = fakeChildNoDamage, piece.Health = 1; }},
             {"UniqueId is not match", [](auto& piece) { piece.Id = Blue, piece.UniqueId = {8}; }},
             {"_layer is not match", [](auto& piece) { piece.Layer = Core::PieceLayer::Sky; }},
             {"_coord is not match",
                 [](auto& piece) {
                     piece.Coord = {2, 4};
                 }},
         })
    {
        Core::PieceData piece;
        piece.Template = view.Rules();
        piece.Id = view.Id();
        piece.Type = view.Type();
        piece.Layer = view.Layer();
        piece.UniqueId = {7};
        piece.Coord = {2, 3};
        piece.HasHealth = true;
        piece.Health = 2;
        change(piece);
        std::string found;
        EXPECT_EQ(view.IsCorrespondingTo(piece, found), reason.empty());
        EXPECT_TRUE(found.starts_with(reason)) << found;
    }
}

TEST_F(PieceWorld, FiguresFollowTheHealthAndRestOnceTheyWereSeen)
{
    PieceView& view = Create(Safe, 1);
    auto& figure = *view.Owner().FindInChildren<Skeleton>();
    for (const char* clip : {"Shut", "Loose", "Open", "Open"})  // without health it keeps the last one
    {
        EXPECT_EQ(figure.Current(), clip);
        view.Health()->Hit();
    }
    Step(0.05);
    view.SetActiveAnimRenderers(false);
    EXPECT_GT(figure.Speed(), 0);
    Step(0.1);
    view.SetActiveAnimRenderers(false);
    EXPECT_EQ(figure.Speed(), 0);
    view.Owner().Dispose();
    EXPECT_GT(Create(Safe, 2).Owner().FindInChildren<Skeleton>()->Speed(), 0);
    EXPECT_EQ(figure.Current(), "Shut");
}

TEST_F(PieceWorld, PartsGoOneByOneWithTheHealth)
{
    Template look("piece",
        Json::Parse(
            R"({"name": "Piece", "components": [{"type": "PieceView"}, {"type": "PieceHealth"}, {"type": "PieceHealthText", "_items": ["A", "B", "C"]}],
        "children": [{"name": "A", "components": [{"type": "PieceAnimationController"}]}, {"name": "B", "components": [{"type": "PieceAnimationController"}]},
            {"name": "C", "components": [{"type": "PieceAnimationController"}]}]})"),
        Level->Get<ComponentTypes>());
    auto scope = Scope::Open(*Level);
    scope->Add<PieceKind>(PieceKind{Level->Get<Core::BoardAssets>().Pieces->GetPieceData(Box03)});
    auto& view = look.Copy(*scope, Level->Get<SceneTree>().Root()).Get<PieceView>();
    auto states = [&] {
        std::string all;
        for (const char* part : {"A", "B", "C"})
            all += NameOf(view.Owner().Child(part)->Get<PieceAnimationController>().CurrentState()) + " ";
        return all;
    };
    view.OnPoolSpawned(Box03, {1});
    EXPECT_EQ(states(), "Idle Idle Idle ") << "a fresh piece does not flinch";
    view.Health()->Hit();
    EXPECT_EQ(states(), "Damage Damage Destroy ");
    view.Health()->Hit();
    view.Health()->Hit();
    view.Health()->Hit();
    EXPECT_EQ(states(), "Destroy Destroy Destroy ");
    EXPECT_EQ(view.Health()->CurrentHealth, 0);
    view.OnPoolDespawned();
    view.OnPoolSpawned(Box03, {2});
    EXPECT_EQ(view.Health()->CurrentHealth, 3);
    view.Health()->Hit();
    EXPECT_EQ(states(), "Damage Damage Destroy ");
}

TEST_F(PieceWorld, ABlastLeavesTheBoardWhereItWas)
{
    SceneObject& board = Level->Get<SceneTree>().Make(*Level, Level->Get<SceneTree>().Root(), "Shaken");
    board.SetLocalPosition({0, 0, 7});
    auto& shake = board.Add<PeriodicShake>();
    shake.PlayShake({.Duration = 0.5f, .Speed = 30, .Magnitude = 0.2f, .Delay = 0.1f});
    Step(0.3);
    EXPECT_NE(board.LocalPosition(), Vector3(0, 0, 7));
    shake.PlayShake(
        {.Duration = 0.2f, .Speed = 30, .Magnitude = 0.2f, .Delay = 0});  // a second one in the middle of the first
    Step(0.5);
    EXPECT_EQ(board.LocalPosition(), Vector3(0, 0, 7));
    EXPECT_EQ(Loop.Waiting(), 0u);
}

}  // namespace
