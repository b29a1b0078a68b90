#include "Common/Sound/VibrationController.h"
#include <gtest/gtest.h>

struct Shaker : IVibrator
{
    std::vector<int64_t> Times;
    std::vector<int32_t> Amplitudes;
    void Vibrate(const std::vector<int64_t>& times, const std::vector<int32_t>& amplitudes) override { Times = times, Amplitudes = amplitudes; }
};

TEST(Vibration, PatternsComeFromTheServerAndGoBackAsTheyCame)
{
    Shaker shaker;
    VibrationController controller(nullptr, nullptr, &shaker);
    std::string text = R"([{"ID":"PieceDestroy","Patterns":[{"OnTime":30,"OfTime":0,"Amplitude":80},{"OnTime":20,"OfTime":10,"Amplitude":40}]}])";
    controller.SetData(text);
    EXPECT_EQ(controller.GetData(), text);
    controller.Vibrate(VibrationReason::PieceDestroy);
    EXPECT_EQ(shaker.Times, (std::vector<int64_t>{0, 30, 10, 20}));
    EXPECT_EQ(shaker.Amplitudes, (std::vector<int32_t>{0, 80, 0, 40}));

    LogWatch log;
    controller.SetData("");
    controller.SetData("[{");
    EXPECT_EQ(controller.PatternsMap.Count(), 1);               // a faulty text changes nothing
    controller.SetData(R"([{"ID": "Sneeze"}, {"ID": "1"}, {"ID": "MoveFailed"}, {"ID": "ValidMove"}])");
    EXPECT_EQ(controller.PatternsMap.Count(), 1);               // up to the reason that is given twice
    EXPECT_TRUE(controller.PatternsMap.ContainsKey(VibrationReason::MoveFailed));
    EXPECT_EQ(log.Lines.size(), 2u);
}
