#include "App/TourPlayer.h"
#include "Common/ShellMessages.h"
#include "Engine/Interface/Button.h"
#include "Engine/Services/Topic.h"

// The scene of the level is still loaded then, and both would stop and restore the time.
TEST(Interruptions, AMiniGameAfterALevelGoesOnWhenTheFocusReturns)
{
    TourPlayer player("--wallet Level=22");
    player.Does("press Btn_Play\npress PlayDialog/Play\nwin\npress WinDialog/Continue\nhome\n"
                "press Btn_Play\npress PlayMiniGameMenuDialog/Play\nwait MiniGameFrame\naway +1m");
    EXPECT_EQ(player.Project().Loop().TimeScale, 1);
}

TEST(Interruptions, TheProgramMayEndWhileAMiniGameLoads)
{
    TourPlayer player("--wallet Level=23");
    player.Does("press Btn_Play\npress PlayMiniGameMenuDialog/Play\nwait MiniGameFrame");
    player.Project().Loop().TimeScale = 0;  // or the loading would end within the time that quitting is given
    player.Quit();
}

TEST(Interruptions, AMergeLessonGivesWayToADialogThatWasOpenedJustBeforeIt)
{
    TourPlayer player("--wallet Level=22");
    player.Does("press Btn_Merge\nwait TutorialMessage");
    player.Look().Find("MergeDialog/Advert").front()->FindInChildren<Button>()->Submit();
    player.Does("gone TutorialMessage\npress MergeAdDialog/Close\ngone MergeAdDialog\npress MergeDialog/Close");
}

TEST(Interruptions, AMenuTutorialWhoseButtonHasSlidAwayCanBeClosed)
{
    TourPlayer player("--wallet Level=14");
    player.Does("set-wallet Level=15\nrestart\ntext @TournamentLesson");
    player.Get<Topic<SwitchTabIndex>>().Publish({TeamTabIndex});
    player.Does("press TutorialView/GotIt\ngone TutorialView");
}
