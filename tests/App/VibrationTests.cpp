/*
 * Initialises vibration with the server's answer and checks that the authored patterns stay
 * unchanged and no fault is logged.
 */
#include "App/GameWorld.h"
#include "Common/Sound/VibrationController.h"

using VibrationTests = GameWorld;

TEST_F(VibrationTests, TheServersEmptyDefinitionLeavesTheAuthoredPatterns)
{
    auto& vibration = Get<VibrationController>();
    const std::string authored = vibration.GetData();
    Wait(vibration.InitializeVibration());
    Step(5);
    EXPECT_EQ(vibration.GetData(), authored);
    EXPECT_EQ(Lines.Faults(), "");
}
