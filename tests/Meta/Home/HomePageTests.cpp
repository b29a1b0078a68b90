#include "Common/Analytics/OutsideServiceSettings.h"
#include "Common/Dialogs/WebDialog.h"
#include "Common/Layout/ToScreen.h"
#include "Common/Level/LevelResults.h"
#include "Common/Menu/Doors.h"
#include "Common/Menu/MenuWorld.h"
#include "Common/Tutorial/TutorialView.h"
#include "Engine/Interface/ScrollView.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include "Meta/Account/Update/UpdateDialog.h"
#include "Meta/Account/Update/WaitForUpdateDialog.h"
#include "Meta/Areas/Lists/DisableScrollOnZoom.h"
#include "Meta/Areas/Lists/EpisodeDialog.h"
#include "Meta/Home/HomePage.h"
#include "Meta/Home/Pager/MainMenu.h"
#include "Meta/Play/KeepPlayingDialog.h"
#include "Meta/Play/PlayDialog.h"

#include <SDL2/SDL_events.h>

struct Home : GameWorld
{
    // Through the bank: the menu may take over the server's wallet.
    void SetAmount(const char* id, int amount)
    {
        Wait(Get<IBankApi>().Source(BankItem{id, amount - Get<UserWallet>()[id]}));
    }
    void Open(int level, int warmUps)
    {
        SetAmount("Level", level);
        SetAmount("TutorialLevel", warmUps);
        OpenMenu();
        Step(60);
    }
    SceneObject& Play() { return *Find<HomePage>()->Owner().Child("Safe/Btn_Play/Body/Play"); }
    SceneObject& Stage() { return *Find<HomePage>()->Owner().Child("Safe/Btn_Play/Body/Stage"); }
};

TEST_F(Home, WarmUpsThatAPlayerHasOutgrownAreSkippedUnlessAskedForAgain)
{
    Get<PlayerPrefsPro>().SetInt("ShowTutorial", 1);
    Open(2, 1);
    EXPECT_EQ(Find<MainMenu>()->GetActiveTab(), "Home");
    EXPECT_EQ(MenuWorld::TextOf(Play(), "Face/Label"), "Warm-up 2");

    Get<PlayerPrefsPro>().SetInt("ShowTutorial", 0);
    for (int refresh = 0; refresh < 3; ++refresh) Find<HomePage>()->UpdatePlayButton();
    Step(30);
    EXPECT_EQ(Get<UserWallet>()["TutorialLevel"], Get<LevelsData>().TutorialLevelCount);
    EXPECT_EQ(MenuWorld::TextOf(Play(), "Face/Label"), "Level 3");
}

TEST_F(Home, ThePlayButtonOutlivesADialogThatCannotBeMadeAndOpensOneForTwoPresses)
{
    Open(2, Get<LevelsData>().TutorialLevelCount);
    OwnedScope broken = Scope::Open(Running->Project());
    BindDoor<PlayDoor>(*broken, "play/no-such-dialog", Get<SceneTree>().Root());
    Play().Get<Button>().Click();
    Step(5);
    EXPECT_NE(Errors(), "");
    EXPECT_FALSE(Get<LoadingPanel>().IsRCBlocked());

    Get<PlayDoor>().Fill(Play().In().Get<PlayDialog::Factory>());
    for (int press = 0; press < 2; ++press) Play().Get<Button>().Click();
    Step(5);
    EXPECT_EQ(Get<SceneTree>().Root().AllInChildren<PlayDialog>().size(), 1u);
}

TEST_F(Home, AStageJustWonIsNotCalledAsHardAsTheLastLevel)
{
    SetAmount("Crown", 3);
    Open(Get<LevelsData>().LevelCount(), Get<LevelsData>().TutorialLevelCount);
    Get<LevelResults>().HasResult = Get<LevelResults>().Win = true;
    Get<CurrentLevel>().LevelType = LevelType::Champion;
    Find<HomePage>()->OnEnabled();
    EXPECT_EQ(MenuWorld::TextOf(Stage(), "Face/Label"), "Stage 3");
    EXPECT_FALSE(Stage().Child("Face/Note")->IsActiveSelf());
}

TEST_F(Home, PastTheLastLevelAClosedLeagueAsksForAnUpdateOrForPatience)
{
    const int levels = Get<LevelsData>().LevelCount();
    SetAmount("Crown", 1);
    Open(levels, Get<LevelsData>().TutorialLevelCount);
    Get<PlayerPrefsPro>().SetInt("Champ_UnlockLevel", levels + 20);
    for (const bool hasNewLevels : {false, true})
    {
        Get<PlayerPrefsPro>().SetInt("Champ_MaxLevel", hasNewLevels ? levels + 20 : levels);
        Stage().Get<Button>().Click();
        Step(5);
        EXPECT_TRUE(Find<WaitForUpdateDialog>());
        EXPECT_EQ(bool(Find<UpdateDialog>()), hasNewLevels);
    }
    EXPECT_FALSE(Find<PlayDialog>());
}

TEST_F(Home, ATutorialDoesNotCoverTheUpdateDialog)
{
    Open(0, 1);
    ASSERT_TRUE(StepUntil([&] { return Find<TutorialView>(); }));
    Play().In().Get<UpdateDialog::Factory>().Create().Forget();
    Step(60);
    const SceneObject& close = Find<UpdateDialog>()->Options().CloseButton->Owner();
    Get<Pointer>().Press(ToScreen(close, close.Get<Rectangle>().Inside()).Centre());
    Get<Pointer>().Release();
    EXPECT_TRUE(StepUntil([&] { return !Find<UpdateDialog>(); }, 2));
}

TEST_F(Home, TheOperatorsSurveyHasAWidgetThatOpensItsPage)
{
    Get<OutsideServiceSettings>().Survey = "welcome.html";
    Open(2, Get<LevelsData>().TutorialLevelCount);
    SceneObject& widget = *Find<HomePage>()->Owner().Child("Safe/LeftWidgets/Survey");
    ASSERT_TRUE(widget.IsActive());
    for (int press = 0; press < 2; ++press) widget.Get<Button>().Click();
    Step(30);
    EXPECT_EQ(Get<SceneTree>().Root().AllInChildren<WebDialog>().size(), 1u);
}

TEST_F(Home, TheInvitationToKeepPlayingGivesWayToThePlayDialog)
{
    Open(2, Get<LevelsData>().TutorialLevelCount);
    Play().In().Get<KeepPlayingDialog::Factory>().Create().Forget();
    Step(30);
    Find<KeepPlayingDialog>()->Owner().Child("Window/Content/Play")->Get<Button>().Click();
    EXPECT_TRUE(StepUntil([&] { return Find<PlayDialog>() && !Find<KeepPlayingDialog>(); }));
}

TEST_F(Home, TwoFingersHoldAnEpisodesPhotosStill)
{
    Open(2, Get<LevelsData>().TutorialLevelCount);
    Play().In().Get<EpisodeDialog::Factory>().Create({"Episode1"}).Forget();
    ASSERT_TRUE(StepUntil([&] { return Find<EpisodeDialog>(); }));
    Step(30);
    MenuWorld::Click(Find<EpisodeDialog>()->Owner(), "Window/Bar/Tabs/Photos");
    auto scrollsAfter = [this](uint32_t type, int finger) {
        SDL_Event event{};
        event.tfinger.type = type;
        event.tfinger.fingerId = finger;
        Get<Pointer>().Handle(event);
        Step(2);
        return Find<DisableScrollOnZoom>()->Owner().Get<ScrollView>().IsActive();
    };
    EXPECT_TRUE(scrollsAfter(SDL_FINGERDOWN, 1));
    EXPECT_FALSE(scrollsAfter(SDL_FINGERDOWN, 2));
    EXPECT_TRUE(scrollsAfter(SDL_FINGERUP, 2));
}
