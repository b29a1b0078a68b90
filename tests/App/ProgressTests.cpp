/*
 * Checks that a changed volume is still there after a restart, whether the game was dropped or
 * properly quit.
 */
#include "App/GameWorld.h"
#include "Board/Pieces/BoardAssets.h"
#include "Board/Simulation/Player.h"
#include "Common/Sound/AudioVolumeSettings.h"
#include "Engine/Data/Files.h"

using ProgressTests = GameWorld;

TEST_F(ProgressTests, ChoicesOutlastTheGameHoweverItEnds)
{
    Get<AudioVolumeSettings>().SetVolume("MusicVolume", 0, 0, true);
    // Time to save, as no quit follows; further down, quitting itself must save.
    Step(90);
    Start();  // without a word to the old one
    EXPECT_EQ(Get<AudioVolumeSettings>().GetVolume("MusicVolume"), 0);
    EXPECT_EQ(Get<AudioVolumeSettings>().GetVolume("SoundVolume"), 1);
    Get<AudioVolumeSettings>().SetVolume("MusicVolume", 1, 0, true);
    Running->Quit();
    Start();
    EXPECT_EQ(Get<AudioVolumeSettings>().GetVolume("MusicVolume"), 1);
}
