/*
 * Tests the smaller parts of the gallery one at a time: lists, layout, effects, shape recipes,
 * texts and push messages. A test describes an object in JSON, has Copy or With place it, steps
 * the clock or taps, and reads the components afterwards. Types that a test defines itself must be
 * added to Types before any JSON that names them is read. The middle of the stage is at 540, 960,
 * from which the taps are counted.
 */
#include "App/Gallery/Parts/Effects/ChainLightning.h"
#include "App/Gallery/Parts/Layout/LayoutHelpers.h"
#include "App/Gallery/Parts/Layout/RedirectRectSize.h"
#include "App/Gallery/Parts/Layout/TransformInfo.h"
#include "App/Gallery/Parts/Layout/UIComponentFitter.h"
#include "App/Gallery/Parts/Layout/UISafeArea.h"
#include "App/Gallery/Parts/Lists/AccordionController.h"
#include "App/Gallery/Parts/Lists/ListView.h"
#include "App/Gallery/Parts/Parts.h"
#include "App/Gallery/Parts/Pieces/CachedRecipes.h"
#include "App/Gallery/Parts/Pieces/DiscoBoosterLaser.h"
#include "App/Gallery/Parts/Pieces/LineManager.h"
#include "App/Gallery/Parts/Push/RemotePushPayload.h"
#include "App/Gallery/Parts/Text/LocalizeFont.h"
#include "App/Gallery/Parts/Text/ScrivoStyle.h"
#include "App/Gallery/Parts/Text/Scrivo_LegacyText.h"
#include "Common/ShellMessages.h"
#include "Common/Toolkit/Stage.h"
#include "Engine/Motion/Timeline.h"
#include "Gameplay/Launches/LaserController.h"
#include "Gameplay/Pieces/Effects/PooledEffect.h"
#include <deque>

namespace
{
struct Parts : ToolkitStage
{
    Parts()
    {
        AddGalleryParts(Types);
        // LoadAnimOnEnable listens to this topic and a test publishes on it, so it has to be in
        // the project before either happens.
        Project->AddTopics<MenuOpened>();
    }
    // Takes just the list of components and hangs the object directly under the root of the tree.
    SceneObject& With(const std::string& components)
    {
        return Read(R"({"components": )" + components + "}")->Copy(*Project, Tree.Root());
    }
};

// ---- lists ----

TEST_F(Parts, AnAccordionExpandsTheTouchedElement)
{
    SceneObject& object = Copy(R"({"name": "Tabs", "components": [{"type": "Rectangle", "SizeDelta": [500, 100]},
        {"type": "Image"}, {"type": "Accordion"}], "children": [{"components": [{"type": "Rectangle"}]},
        {"components": [{"type": "Rectangle"}]}, {"components": [{"type": "Rectangle"}]}]})");
    auto& accordion = object.Get<Accordion>();
    // 100 for a folded element and 300 for the open one: 300 + 100 + 100 fill the 500 of the
    // object.
    accordion.SetElementSize(100, 300);
    int selected = -1;
    accordion.Selected = [&](int element) { selected = element; };
    auto& last = object.Children().back()->Get<Rectangle>();
    Step();
    EXPECT_EQ(last.OffsetMin().X, 400);
    // The object reaches from 290 to 790 across the screen. 740 hits the last element, which is
    // still folded and starts at 290 + 400 = 690.
    Tap({540 + 200, 960});
    EXPECT_EQ(selected, 2);
    Step(0.3);
    // The two folded ones before it now take 200, and it has the remaining 300.
    EXPECT_EQ(last.OffsetMin().X, 200);
    EXPECT_EQ(last.Size().X, 300);
    accordion.Expand(1);
    EXPECT_EQ(selected, 2) << "only the player selects";
}

TEST_F(Parts, TheBarOfAnAccordionFollowsItsPages)
{
    auto item = R"({"name": "Item", "components": [{"type": "Rectangle", "SizeDelta": [600, 400]}]})";
    // The parts find each other by the names in their fields, an empty one meaning their own
    // object. The bar is 600 wide and its pages lie in a sibling of the strip.
    SceneObject& object = Copy(R"({"name": "Bar", "components": [{"type": "Rectangle", "SizeDelta": [600, 100]},
        {"type": "AccordionList", "Accordions": ["Strip"]}, {"type": "AccordionSlider", "_accordion": "", "_sliderTrans": "Slider"},
        {"type": "AccordionController", "_accordion": "", "_accordionSlider": "", "_centerPanelController": "Pages", "_centerPanelHss": "Pages"}],
        "children": [{"name": "Slider", "components": [{"type": "Rectangle"}]}, {"name": "Strip", "components": [{"type": "Rectangle"}, {"type": "Accordion"}]},
        {"name": "Pages", "components": [{"type": "Rectangle"}, {"type": "ScrollView", "Content": "Pages/Content"}, {"type": "HorizontalScrollSnap"},
        {"type": "ItemBoard", "sliderBoardContent": "Pages/Content"}], "children": [{"name": "Content", "components": [{"type": "Rectangle"}]}]}]})");
    Step();  // without pages nothing is laid out
    object.Child("Pages")->Get<ItemBoard>().SetItem(Read(item));
    for (int i = 0; i < 5; ++i) object.Get<AccordionController>().AddItem();
    auto& slider = object.Child("Slider")->Get<Rectangle>();
    // Five elements share the 600: four folded ones of 100 and an open one of 200, which the
    // slider covers. Element 3 therefore starts at 3 * 100 = 300.
    EXPECT_EQ(slider.SizeDelta().X, 200);
    EXPECT_EQ(object.Child("Pages")->Get<HorizontalScrollSnap>().Screens, 5);
    // Calls what a tap on the strip would call.
    object.Child("Strip")->Get<Accordion>().Selected(3);
    Step(0.2);
    EXPECT_EQ(slider.AnchoredPosition().X, 300);

    auto& bar = object.Get<AccordionSlider>();
    // Two selections in a row. If the way to element 4 went on, it would carry the slider off to
    // 400 after it had arrived at 100.
    bar.Select(4);
    bar.Select(1).Complete();
    Step(0.2);
    EXPECT_EQ(slider.AnchoredPosition().X, 100) << "the way to the element before has ended";
}

// Counts its updates, so a test can tell an element that was kept from one made anew.
struct Row : ListElementBase<int, Row>
{
    void UpdateContent(const int& data) override
    {
        Shown = data;
        ++Updates;
    }
    int Shown = 0, Updates = 0;
};
struct Rows : ListViewBase<int, Row>
{};

TEST_F(Parts, ListsKeepTheElementsTheyHave)
{
    Types.Add<Row>();
    Types.Add<Rows>();
    BindTemplate<Row>(*Project, Read(R"({"name": "Row", "components": [{"type": "Row"}]})"), Sheet);
    Ref<Rows> list = Copy(R"({"name": "List", "components": [{"type": "Rows"}]})").Get<Rows>();
    list->SetData({1, 2, 3, 4, 5});
    // A copy of the list's references, which turn false once their object is gone.
    auto before = list->Elements();
    // Something other than the list removes an element. The list must close the gap and not hand
    // out the dead reference.
    before[1]->Owner().DestroyNow();
    list->SetData({6, 7, 8});
    ASSERT_EQ(list->Elements().size(), 3u);
    EXPECT_EQ(list->Elements()[0], before[0]);
    // Three of the four that are left get the new data in their old order, so the former third is
    // now the second.
    EXPECT_EQ(list->Elements()[1], before[2]);
    EXPECT_EQ(list->Elements()[2]->Shown, 8);
    EXPECT_EQ(before[0]->Updates, 2);
    Step();
    // The surplus element goes when the frame ends, hence the step before.
    EXPECT_FALSE(before[4]);
    list->Owner().Destroy();
    Step(0.1);
    EXPECT_FALSE(before[0]);
}

struct PooledRow : ListElementBase<int, PooledRow>
{
    // The test adds it to the project and does not call Create itself; that is left to the list.
    // Elements made this way come from the pool.
    struct Factory : Object
    {
        explicit Factory(Pool<PooledRow>& pool) : Idle(pool) {}
        PooledRow& Create() { return Idle.Take(); }
        Pool<PooledRow>& Idle;
    };
    void OnPoolSpawned() {}
    void UpdateContent(const int&) override {}
};
struct PooledRows : ListViewBase<int, PooledRow>
{};

TEST_F(Parts, AListGivesItsElementsBackToTheirPool)
{
    Types.Add<PooledRow>();
    Types.Add<PooledRows>();
    auto& pool = Project->Add<Pool<PooledRow>>(
        Read(R"({"name": "Row", "components": [{"type": "PooledRow"}]})"), *Project, Sheet, PoolOrder::NewestFirst);
    Project->Add<PooledRow::Factory>(pool);
    Ref<PooledRows> list = Copy(R"({"name": "List", "components": [{"type": "PooledRows"}]})").Get<PooledRows>();
    list->SetData({1, 2, 3});
    EXPECT_EQ(pool.Idle(), 0u);
    list->Owner().DestroyNow();
    // Without being given back, the elements would be destroyed as children of the list, and the
    // pool would stay empty.
    EXPECT_EQ(pool.Idle(), 3u);
}

// ---- layout ----

TEST_F(Parts, KeepClearOfANotch)
{
    // Sets a notch of 80 at the top and nothing at the bottom.
    Project->Get<Screen>().SetMargins(80, 0);
    struct Case
    {
        const char* Fields;
        float Inset, Top, Bottom;  // of a rectangle 200 high
    };
    // The bar reaches from 100 to -100. MoveDown shifts both edges by 80, to 20 and -180.
    // ShrinkDown lowers just the upper edge, by 80 + 10 = 90. An offset of -500 would give a
    // negative inset, which is held at 0.
    for (const Case& one : {Case{R"("_actionType": "MoveDown")", 80, 20, -180},
             Case{R"("_actionType": "ShrinkDown", "_areaOffset": 10)", 90, 10, -100},
             Case{R"("_areaOffset": -500, "_recalculate": true)", 0, 100, -100}})
    {
        SceneObject& bar = Copy(std::string(R"({"components": [{"type": "Rectangle", "SizeDelta": [500, 200]},
            {"type": "UISafeArea", )") +
                                one.Fields + "}]}");
        Step(0.1);
        EXPECT_EQ(bar.Get<UISafeArea>().SafeAreaHeight(), one.Inset);
        EXPECT_EQ(bar.Get<Rectangle>().OffsetMax().Y, one.Top);
        EXPECT_EQ(bar.Get<Rectangle>().OffsetMin().Y, one.Bottom);
    }
}

TEST_F(Parts, FollowThePlaceAndTheSizeOfAnother)
{
    SceneObject& scene = Copy(R"({"components": [{"type": "Rectangle"}], "children": [
        {"name": "Panel", "components": [{"type": "Rectangle", "SizeDelta": [300, 100]},
            {"type": "RedirectRectSize", "_targetRect": "Far", "_persistantCheck": true}]},
        {"name": "Far", "components": [{"type": "Rectangle"},
            {"type": "ComponentFollower", "_panelRect": "Panel", "_moveSpeed": 0.25}]}]})");
    auto &panel = scene.Child("Panel")->Get<Rectangle>(), &far = scene.Child("Far")->Get<Rectangle>();
    Step(0.2);
    // Remembers place and size, to put the panel back below.
    const TransformInfo before = TransformInfo::Of(panel);
    panel.SetAnchoredPosition({200, 0});
    panel.SetSizeDelta({400, 50});
    Step();
    // The follower stands at a quarter of the panel's place, 200 * 0.25 = 50. It does not cover a
    // quarter of the remaining way in each frame, or it would be at 37.5 and not at 0 after the
    // way back. The size is taken over whole.
    EXPECT_EQ(far.AnchoredPosition(), (Vector2{50, 0}));
    EXPECT_EQ(far.SizeDelta(), (Vector2{400, 50}));
    before.ApplyTo(panel);
    Step();
    EXPECT_EQ(far.AnchoredPosition(), Vector2{});
    EXPECT_EQ(far.SizeDelta(), (Vector2{300, 100}));
}

TEST_F(Parts, ArtCoversTheCanvas)
{
    SceneObject& art = Copy(R"({"name": "Art", "components": [{"type": "Rectangle"}, {"type": "UIComponentFitter"}]})");
    Step();
    // As high as the stage, 1920, and twice as wide, so it reaches past both sides.
    EXPECT_EQ(art.Get<Rectangle>().SizeDelta(), (Vector2{3840, 1920}));

    Task<> gone = WaitUntilDeactivation(art.Get<UIComponentFitter>());
    Step();
    EXPECT_TRUE(gone.IsPending());
    // Destroying counts as deactivating. Otherwise whoever awaits the task would wait forever.
    art.Destroy();
    Step(2.0 / 60);
    EXPECT_FALSE(gone.IsPending());
}

// ---- effects ----

TEST_F(Parts, AnAnimationStartsAnewWhenShownAndWhenTheMenuOpens)
{
    SceneObject& object = With(
        R"([{"type": "Timeline"}, {"type": "MoveClip", "Length": 1, "To": {"x": 1}}, {"type": "LoadAnimOnEnable", "_anim": ""}])");
    auto& timeline = object.Get<Timeline>();
    Step(0.5);
    EXPECT_NEAR(timeline.Place(), 0.5, 1e-6);
    object.SetActive(false);
    // A hidden animation must not react to the menu, nor go on while the clock runs.
    Project->Get<Topic<MenuOpened>>().Publish();
    Step(0.3);
    EXPECT_NEAR(timeline.Place(), 0.5, 1e-6);  // paused unseen
    object.SetActive(true);
    EXPECT_EQ(timeline.Place(), 0);
    Step(0.3);
    Project->Get<Topic<MenuOpened>>().Publish();
    EXPECT_EQ(timeline.Place(), 0);
}

TEST_F(Parts, LightningEndsWithItsTokenOrWithWhatItFollows)
{
    SceneObject& line = With(R"([{"type": "Line"}, {"type": "ChainLightning"}])");
    SceneObject& moving = With("[]");
    CancelSource source;
    Task<> first = line.Get<ChainLightning>().Show(moving, {4, 0, 0}, source.Token());
    for (int i = 0; i < 5; ++i) Loop.Step(0.1);  // a flash takes about as long
    ASSERT_EQ(line.Get<Line>().Points.size(), 20u);
    // The last of the points is near the target at X = 4 but scattered, so anything from 3.2 to 4
    // will do.
    EXPECT_NEAR(line.Get<Line>().Points[19].X, 3.6f, 0.4f);
    source.Cancel();
    Step(0.1);
    // The two ends differ for whoever awaits: the token cancels the task, while the loss of the
    // followed object lets it succeed.
    EXPECT_EQ(first.Status(), TaskStatus::Cancelled);
    Task<> second = line.Get<ChainLightning>().Show(moving, {4, 0, 0}, {});
    Step(0.3);
    moving.Destroy();
    Step(0.2);
    EXPECT_EQ(second.Status(), TaskStatus::Succeeded);
}

TEST_F(Parts, BeamsLeaveOneAfterAnotherAndGoWithTheirOwner)
{
    Types.Add<PooledEffect>();
    Types.Add<LaserController>();
    SceneObject& disco = With(R"([{"type": "DiscoBoosterLaser", "_laserController": "effects/Laser"}])");
    const Task<> shooting = disco.Get<DiscoBoosterLaser>().PlayLaser({0, 0}, {{1, 5}, {2, 5}, {3, 5}}, {});
    // A reference to the living list of children, so its size grows as further beams leave.
    const auto& beams = disco.Children();
    EXPECT_EQ(beams.size(), 1u);
    Step(0.15);
    EXPECT_EQ(beams.size(), 2u);
    Step(0.5);
    EXPECT_FALSE(shooting.IsPending());
    // One beam for each of the three targets. The last one has its head on the third target.
    ASSERT_EQ(beams.size(), 3u);
    EXPECT_EQ(beams[2]->Child("Head")->Position(), Vector3(3, 5));

    const Ref<SceneObject> beam = *beams[2];
    disco.DestroyNow();
    // The beams are children of the disco piece, so none is left flying when it goes.
    EXPECT_FALSE(beam);
}

TEST_F(Parts, LinesGrowPointByPoint)
{
    const auto look = Read(
        R"({"name": "Line", "position": [1, 0, 0], "components": [{"type": "Line", "enabled": false}, {"type": "LineManager", "lineRenderer": ""}]})");
    auto& manager = look->Copy(*Project, Tree.Root()).Get<LineManager>();
    auto& line = manager.Owner().Get<Line>();
    // Dropped, since the line is not active yet. The 5 does not appear among the points below.
    manager.SetPos({5, 0, 0});
    EXPECT_TRUE(line.Points.empty()) << "not before it is shown";
    manager.setActive({1, 0, 0});
    manager.SetPos({2, 0, 0});
    manager.SetPos({3, 1, 0});
    // Points are relative to the line's object at X = 1: the places 1, 2 and 3 become 0, 1 and 2.
    // setActive adds the first of them.
    EXPECT_EQ(line.Points, (std::vector<Vector3>{{0, 0, 0}, {1, 0, 0}, {2, 1, 0}}));
}

TEST_F(Parts, AShapeIsKnownAgainAnywhereOnTheBoard)
{
    using namespace Core;
    // A deque, because the groups keep pointers to its pieces. Adding at its end moves none of
    // them, as a vector might.
    std::deque<PieceData> pieces;
    const auto at = [&](std::initializer_list<Vector2Int> cells) {
        MatchingPieces group;
        for (Vector2Int cell : cells)
        {
            pieces.emplace_back().Coord = cell;
            group.Pieces.push_back(&pieces.back());
        }
        return group;
    };
    // Keeps the shape found for a group of cells regardless of where on the board it lies. The
    // return value of GetShapeForMatch tells whether the group is known, and the optional whether
    // it holds a shape.
    CachedRecipes recipes;
    const MatchingPieces corner = at({{1, 5}, {2, 5}, {3, 5}, {3, 4}});
    DetectedShape line;
    line.ShapeType = Shapes::Three;
    line.Pieces = {corner.Pieces[1], corner.Pieces[2], corner.Pieces[0]};
    recipes.AddData(corner, &line);
    // The first entry for a group stays, so the line is still found below.
    recipes.AddData(corner, nullptr);  // too late
    recipes.AddData(at({{0, 0}, {1, 1}}), nullptr);

    std::optional<DetectedShape> shape;
    // The corner moved by (5, -4) and listed in another order. Neither may matter.
    MatchingPieces elsewhere = at({{8, 0}, {8, 1}, {7, 1}, {6, 1}});
    elsewhere.SelectedPiece = elsewhere.Pieces[0];
    ASSERT_TRUE(recipes.GetShapeForMatch(elsewhere, shape) && shape);
    // The pieces are those of the new group, in the order of the stored line: (2, 5), (3, 5) and
    // (1, 5) become (7, 1), (8, 1) and (6, 1).
    EXPECT_EQ(shape->Pieces, (std::vector{elsewhere.Pieces[2], elsewhere.Pieces[1], elsewhere.Pieces[3]}));
    EXPECT_EQ(shape->SelectedPiece, nullptr) << "it is no part of the line";
    // The same diagonal as (0, 0) and (1, 1), stored without a shape. The shape left from the call
    // before must be cleared.
    EXPECT_TRUE(recipes.GetShapeForMatch(at({{4, 4}, {5, 5}}), shape));
    EXPECT_FALSE(shape) << "known to have none";
    EXPECT_FALSE(recipes.GetShapeForMatch(at({{4, 4}, {5, 4}}), shape));

    LogWatch log;
    // Two cells eight columns apart do not fit into a mask. The group is reported and left out,
    // and a later search does not find it.
    recipes.AddData(at({{0, 0}, {8, 0}}), nullptr);
    EXPECT_EQ(
        log.Faults(), "Failed to calculate mask for matching pieces. Matching pieces did not add to cached recipes\n");
    EXPECT_FALSE(recipes.GetShapeForMatch(at({{0, 0}, {8, 0}}), shape));
}

// ---- texts ----

TEST_F(Parts, LinesOfATextDrawnFromTheLeftAreTurnedOneByOne)
{
    SceneObject& object =
        Copy(R"({"components": [{"type": "Text"}, {"type": "Scrivo_LegacyText", "textSource": ""}]})");
    auto& scrivo = object.Get<Scrivo_LegacyText>();
    scrivo.SetText("\u0627\u0628\n\u062F\u0631");
    // The letters are reversed within their line, while the lines keep their order. Reversing the
    // whole text at once would swap the lines too.
    EXPECT_EQ(object.Get<Text>().Value, "\u0628\u0627\n\u0631\u062F");
    scrivo.SetText("Wait: one, two.");
    EXPECT_EQ(object.Get<Text>().Value, "Wait: one, two.");
}

TEST_F(Parts, AFontIsLargerOrSmallerInEachLanguage)
{
    SceneObject& label = Copy(R"({"components": [{"type": "Text", "Size": 30},
        {"type": "LocalizeFont", "per_extraFontSize": 4, "en_extraFontSize": -2}]})");
    auto& text = label.Get<Text>();
    auto& language = Project->Get<Language>();
    // The second round would show an adjustment added to the size already adjusted: 30 - 2 = 28
    // and 30 + 4 = 34 must come out again.
    for (int i = 0; i < 2; ++i)
    {
        EXPECT_EQ(text.Size, 28) << "always from the size without any adjustment";
        language.Select("fa");
        EXPECT_EQ(text.Size, 34);
        language.Select("en");
    }
    label.Get<LocalizeFont>().SetEnabled(false);
    language.Select("fa");
    // Switched off, the part no longer follows the language, so the 28 of English stays.
    EXPECT_EQ(text.Size, 28);
}

TEST_F(Parts, EveryStyleHasItsLook)
{
    LogWatch log;
    auto& style = Copy(R"({"components": [{"type": "Text"}, {"type": "ScrivoStyle"}]})").Get<ScrivoStyle>();
    // Goes through the enum's own entries, so a new style is tested without a change here. The
    // size below is that of the last entry and depends on which one that is.
    for (const auto& entry : NamesOf(TextStyle{}).Entries())
    {
        style.Style = TextStyle(entry.Value);
        style.SetStyle();
    }
    EXPECT_EQ(style.Owner().Get<Text>().Size, 30) << "of White_Bold_Sub, the last one";
    for (const LogLine& line : log.Lines) EXPECT_NE(line.Level, LogLevel::Error) << line.Text;
}

// ---- push messages ----

TEST_F(Parts, APushMessageFindsItsChannelAndItsFlags)
{
    const std::vector<NotificationChannel> channels{{"gifts", "Daily Gifts", ""}};
    // A channel is looked up by its name and gives its id. An unknown name becomes an id of its
    // own, in small letters with underscores behind "push_", and a missing one the default. The
    // flag may be a boolean or a text in any of these spellings, and is false when missing.
    const std::tuple<const char*, const char*, bool> cases[] = {
        {R"({"pw_channel": "Daily Gifts", "local_push": "True"})", "gifts", true},
        {R"({"pw_channel": "Team Chat", "local_push": true})", "push_team_chat", true},
        {R"({"local_push": "false"})", RemotePushPayload::DefaultChannelId, false},
        {R"({})", RemotePushPayload::DefaultChannelId, false},
    };
    for (const auto& [sent, channel, isLocal] : cases)
    {
        const RemotePushPayload message(sent, channels);
        EXPECT_EQ(message.Channel, channel) << sent;
        EXPECT_EQ(message.IsLocal, isLocal) << sent;
        EXPECT_FALSE(message.Title) << sent;
    }
    // A type sent as a number is kept as text.
    EXPECT_EQ(RemotePushPayload(R"({"header": "Hi", "notif_type": 7})", {}).Type, "7");
    // A flag that is neither true nor false is refused rather than taken as false.
    EXPECT_THROW(RemotePushPayload(R"({"local_push": "perhaps"})", {}), BadData);
    EXPECT_THROW(RemotePushPayload("no JSON", {}), BadData);
}
}  // namespace
