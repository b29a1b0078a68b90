#include "Common/ShellMessages.h"
#include "Common/Sound/VibrationController.h"
#include "Engine/Services/Topic.h"
#include <gtest/gtest.h>

struct Shaker : IVibrator
{
    std::vector<int64_t> Times;
    std::vector<int32_t> Amplitudes;
    void Vibrate(const std::vector<int64_t>& times, const std::vector<int32_t>& amplitudes) override
    {
        Times = times, Amplitudes = amplitudes;
    }
};

struct ServerTexts : IRemoteTexts, Object
{
    std::optional<std::string> Text;
    Task<std::optional<std::string>> GetConfig(std::string id) override
    {
        EXPECT_EQ(id, "Vibration");
        co_return Text;
    }
};

TEST(Vibration, PatternsComeFromTheServerAndGoBackAsTheyCame)
{
    Shaker shaker;
    FrameLoop loop;
    auto project = Scope::Open(loop, [&](Scope& scope) {
        scope.Provide<IVibrator>(shaker);
        scope.Add<VibrationController>(scope);  // before those it works with
        scope.Add<ServerTexts, IRemoteTexts>();
        scope.AddTopics<MenuOpened>();
    });
    auto& controller = project->Get<VibrationController>();
    std::string text =
        R"([{"ID":"PieceDestroy","Patterns":[{"OnTime":30,"OfTime":0,"Amplitude":80},{"OnTime":20,"OfTime":10,"Amplitude":40}]}])";
    auto& texts = project->Get<ServerTexts>();
    texts.Text = text;
    project->Get<Topic<MenuOpened>>().Publish();
    EXPECT_EQ(controller.GetData(), text);
    texts.Text.reset();  // offline
    project->Get<Topic<MenuOpened>>().Publish();
    EXPECT_EQ(controller.GetData(), text);
    controller.Vibrate(VibrationReason::PieceDestroy);
    EXPECT_EQ(shaker.Times, (std::vector<int64_t>{0, 30, 10, 20}));
    EXPECT_EQ(shaker.Amplitudes, (std::vector<int32_t>{0, 80, 0, 40}));

    LogWatch log;
    controller.SetData("");
    controller.SetData("[{");
    EXPECT_EQ(controller.PatternsMap.Count(), 1);  // a faulty text changes nothing
    controller.SetData(R"([{"ID": "Sneeze"}, {"ID": "256"}, {"ID": "1"}, {"ID": "MoveFailed"}, {"ID": "ValidMove"}])");
    EXPECT_EQ(controller.PatternsMap.Count(), 1);  // up to the reason that is given twice
    EXPECT_TRUE(controller.PatternsMap.ContainsKey(VibrationReason::MoveFailed));
    EXPECT_EQ(log.Lines.size(), 2u);
}
