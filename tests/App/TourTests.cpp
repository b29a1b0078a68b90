/*
 * Runs short tours from text and checks their result and report. Walk writes the steps to a
 * temporary file, plays them in a small window and returns the outcome. One test expects failures
 * that name the line and the reason, the other expects a tour through several dialogs to pass.
 */
#include "App/Tour/Tour.h"
#include <fstream>
#include <gtest/gtest.h>

namespace
{
TourResult Walk(const std::string& steps)
{
    Log::Off();
    const TemporaryFolder folder;
    std::ofstream(folder.Path() / "trial.txt") << steps;
    return Tour({.File = folder.Path() / "trial.txt", .Size = {180, 320}, .Failures = folder.Path()}).Run();
}
}  // namespace

// A tour that cannot fail would be worse than none.
TEST(Tours, FailWithTheLineAndTheReason)
{
    const std::string faulty = "start --show kit/samples/faults\n";
    const std::pair<std::string, std::vector<std::string>> cases[] = {
        {"pause 1\njump 3", {"trial.txt:2: jump 3", "there is no such step"}},
        {"drag Play", {"written as: drag PLACE PLACE"}},
        {faulty + "press Nothing", {"Nothing is not on the screen", "can be pressed: Faults/Typing", "trial-failed"}},
        {faulty + "press Covered", {"Faults/Covered is covered by Faults/Lid"}},
        {faulty + "press Off", {"is dead: it is not interactable"}},
        {faulty + "press Unwired", {"is dead: nobody listens to it"}},
        {faulty + "blocked Typing", {"Typing can be pressed"}},
        {faulty + "absent Lid", {"Lid is on the screen"}},
        {faulty + "type Typing ۱۲۵۰ سلام\nexpect Typing 1250 *\nexpect Typing 125", {":4: ", "but \"1250 سلام\""}},
        {faulty + "picture all", {"Faults/Long leaves its box", "Faults/Typing reaches outside the safe area"}},
        {faulty + "mark\nset-wallet Coin=7\nwallet Coin=7\nwallet Coin+7", {":5: ", "to 7"}},
        {"start --show no/such/template", {"there is no asset no/such/template"}},
        {"start --wallet Coin=1\ndisk full\nset-wallet Coin=7\npause 5", {"logged error"}},
    };
    for (const auto& [steps, told] : cases)
    {
        // The folder is gone once Walk returns, so the report is all that can be examined.
        const TourResult result = Walk(steps);
        EXPECT_FALSE(result.HasPassed) << steps;
        for (const std::string& part : told) EXPECT_NE(result.Report.find(part), std::string::npos) << result.Report;
    }
}

TEST(Tours, ShowDialogsThatNeedALevelOrWhatTheyAreOpenedFor)
{
    const TourResult result = Walk("start --show level-end/win\nwait WinDialog\nabsent WinDialog/Prizes\n"
                                   "restart --show level-end/out-of-moves\nwait OutOfMoveDialog\n"
                                   "restart --show dialogs/web\nwait Dialogs/Window/Close");
    EXPECT_TRUE(result.HasPassed) << result.Report;
}
