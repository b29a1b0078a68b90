#include "Common/Menu/Doors.h"
#include "Common/Menu/MenuWorld.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include "Meta/Home/HomePage.h"
#include "Meta/Play/PlayDialog.h"

struct Home : GameWorld
{
    void Open(int level, int warmUps)
    {
        Get<UserWallet>().Set("Level", level);
        Get<UserWallet>().Set("TutorialLevel", warmUps);
        OpenMenu();
        Step(60);
    }
    SceneObject& Play() { return *Find<HomePage>()->Owner().Child("Safe/Btn_Play/Body/Play"); }
};

TEST_F(Home, WarmUpsThatAPlayerHasOutgrownAreSkippedUnlessAskedForAgain)
{
    Get<PlayerPrefsPro>().SetInt("ShowTutorial", 1);
    Open(2, 1);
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
