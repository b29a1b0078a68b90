#include "Common/Menu/MenuWorld.h"
#include "Common/Progress/AreaLogic.h"
#include "Common/Text/DynamicTexts.h"
#include "Engine/Motion/Skeleton.h"
#include "Meta/Areas/Character/EpisodeCharAnim.h"
#include "Meta/Areas/Character/EpisodeSkinPoint.h"
#include "Meta/Areas/EpisodeRoad.h"

TEST(EpisodeRoad, RangesFollowEachOtherAcrossEpisodes)
{
    EventDef road;
    for (const auto& counts : {std::vector{5, 12, 20}, std::vector{30, 45}})
    {
        auto& areas = road.Levels.emplace_back().Missions;
        for (int count : counts) areas.emplace_back().Count = count;
    }
    EXPECT_EQ(LevelsOfArea(road, 0, 0), (LevelRange{1, 5}));
    EXPECT_EQ(LevelsOfArea(road, 0, 2), (LevelRange{13, 20}));
    EXPECT_EQ(LevelsOfArea(road, 1, 0), (LevelRange{21, 30}));
    EXPECT_EQ(LevelsOfEpisode(road, 1), (LevelRange{21, 45}));
}

TEST(EpisodeRoad, ProgressCountsUpToTheNextLevel)
{
    const struct
    {
        LevelRange Levels;
        int Won, Percent;
    } cases[] = {
        {{1, 20}, 0, 0}, {{21, 45}, 19, 0}, {{21, 45}, 30, 41}, {{21, 45}, 45, 100}, {{7, 7}, 6, 0}, {{7, 7}, 7, 100}};
    for (const auto& one : cases) EXPECT_EQ(one.Levels.Percent(one.Won), one.Percent) << "after " << one.Won;
}

struct Episodes : MenuWorld
{
    Ref<EpisodeCharAnim> Character;
    Ref<Skeleton> Back, Figure;

    void SetUp() override
    {
        MenuWorld::SetUp();
        SceneObject& scene = Copy("episodes/merge-scene");
        Character = scene.Child("Character")->Get<EpisodeCharAnim>();
        Back = scene.Child("Back")->Get<Skeleton>();
        Figure = scene.Child("Character/Figure")->Get<Skeleton>();
    }
    void ShowEpisode(int index) { Get<Topic<ChangeMergeEpisode>>().Publish({.Index = index, .EpisodeId = ""}); }
    void AddEgg(bool inBulk) { Get<Topic<AddMergeItem>>().Publish({.BulkAdd = inBulk}); }
};

TEST_F(Episodes, TheCharacterSleepsUntilItsEpisodeIsReached)
{
    Wallet().Set("Level", 24);
    ShowEpisode(0);
    ShowEpisode(1);
    EXPECT_FALSE(StepUntil([&] { return Figure->Current() != "Sleep"; }, 8)) << "the first one's idling goes on";

    Wallet().Set("Level", 25);
    ShowEpisode(1);
    EXPECT_EQ(Figure->Current(), "Idle");
    EXPECT_TRUE(StepUntil([&] { return Figure->Current() != "Idle"; }));
    EXPECT_TRUE(StepUntil([&] { return Figure->Current() == "Idle"; }));

    ShowEpisode(3);
    EXPECT_FALSE(Figure->IsActive());
    EXPECT_TRUE(Character->Owner().Child("Lock")->IsActive());
}

TEST_F(Episodes, AReactionIsInterruptedOnlyByTheOtherOne)
{
    ShowEpisode(0);
    AddEgg(true);
    EXPECT_EQ(Figure->Current(), "Idle");
    AddEgg(false);
    EXPECT_EQ(Figure->Current(), "Cheer");

    Character->PlayInteractAnim();
    Step(60);
    EXPECT_EQ(Figure->Current(), "Giggle");
    Character->PlayInteractAnim();
    Step(12);
    EXPECT_EQ(Figure->Current(), "Idle");
}

TEST_F(Episodes, EveryEpisodeHasAllThatItsDataNames)
{
    auto& assets = Get<Assets>();
    for (const Area& episode : Get<AreasCollection>().AreaList())
    {
        SCOPED_TRACE(episode.Id);
        for (const auto& [id, pictures] : episode.BackgroundDic)
        {
            EXPECT_TRUE(Get<DynamicTexts>().Has(AreaNameKey(id))) << id;
            EXPECT_TRUE(pictures.AreaBG.GetAsset<Template>(assets)) << id;
            EXPECT_TRUE(pictures.AreaPageBG.GetAsset<Template>(assets)) << id;
            EXPECT_TRUE(pictures.AreaPageLockBG.GetAsset<Template>(assets)) << id;
        }
        if (episode.ComingSoon) continue;

        const auto data = assets.Load<EpisodeCharAnimData>(episode.AnimData.Path());
        auto slots = data->OtherIdleAnim;
        slots.insert(
            slots.end(), {data->IdleAnim, data->InteractAnim, data->UseAnim, data->LockAnim, data->LockToIdleAnim});
        for (const auto& slot : slots)
            for (const std::string& clip : slot.ReferenceAssets)
                EXPECT_TRUE(data->SkeletonData->Clips.contains(clip)) << clip;

        const auto& points = Copy(episode.MergePrizePoint.Path()).Get<EpisodeSkinPoint>();
        for (const MergePrize& prize : episode.MergePrizeList)
        {
            if (prize.PrizeType != PrizeType::GridTile) EXPECT_TRUE(points.GetSkinPoints(prize.SlotName));
            EXPECT_EQ(data->BackSkeletonData->Skins.contains(prize.SlotName), prize.PrizeType == PrizeType::Skin);
        }
    }
}

TEST_F(Episodes, TheCharacterWearsTheHatOfTheSceneBehindIt)
{
    const auto data = Get<Assets>().Load<EpisodeCharAnimData>(Get<AreasCollection>().Item(0)->AnimData.Path());
    ShowEpisode(0);
    Step();  // the scene has no figure yet
    Back->SetData(data->BackSkeletonData);
    Back->Play(data->BackAnim.ReferenceAssets.at(0), true);
    Back->SetSkin({"Hat"});
    Step();
    EXPECT_EQ(Figure->At("Hat").Attachment, "Hat");
    EXPECT_EQ(Errors(), "");
}
