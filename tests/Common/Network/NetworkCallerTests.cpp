#include "Common/Network/NetworkCaller.h"
#include "Common/Toolkit/Stage.h"
#include "Engine/Draw/Text.h"
#include "Engine/Interface/Group.h"

namespace
{
struct NetworkCallerTests : ToolkitStage
{
    std::string Outcomes;  // of the tries: s success, f fault, ? a fault without a text, x thrown, else offline
    double Seconds = 0;    // that each takes
    size_t Tries = 0;

    NetworkCallerTests()
    {
        AddNetworkComponents(Types);
        AddNetworkCaller(*Project);
    }

    static Task<ResponseOf<int>> Try(Scope&, char outcome, double seconds, int input)
    {
        co_await DelayIfAny(seconds);
        if (outcome == 'x') throw std::runtime_error("thrown");
        if (outcome == 's') co_return ResponseOf<int>::With(input);
        if (outcome != 'f' && outcome != '?') co_return Response::OfflineError();
        const Json fault(Json::Object{{"IsFault", true}, {"FaultKey", outcome == 'f' ? "ConnectRetry" : "Unknown"}});
        co_return Response::Error(ResponseException::FromBody(200, fault));
    }
    Task<ResponseOf<int>> Invoke(std::string outcomes, ConnectionType type)
    {
        Outcomes = std::move(outcomes);
        Tries = 0;
        auto function = [this](int input) { return Try(*Project, Outcomes.at(Tries++), Seconds, input); };
        return Project->Get<NetworkCaller>().Invoke(function, 7, type);
    }
    static ResponseOf<int> ResponseIn(const Task<ResponseOf<int>>& call)
    {
        if (call.IsPending()) throw std::logic_error("the call has not ended");
        return call.operator co_await().await_resume();
    }

    // The open dialogs, the failure dialog by the buttons it shows.
    std::string Shown()
    {
        std::string shown = Tree.First<ConnectingDialog>() ? "connecting" : "";
        if (auto* fault = Tree.First<FaultDialog>())
            shown += fault->Owner().Child("Window/Content/Message")->Get<Text>().Value;
        if (auto* failure = Tree.First<ConnectFailDialog>())
            for (Button* button : failure->Owner().AllInChildren<Button>())
                if (button->IsActive()) shown += button->Owner().Name;
        return shown;
    }
    void Press(const char* button) { Tree.FindActive(button)->Get<Button>().Submit(); }
};
}  // namespace

TEST_F(NetworkCallerTests, SilentModesShowNothingAndTryAtMostFiveTimes)
{
    struct Case
    {
        ConnectionType Type;
        std::string Outcomes;
    };
    const Case cases[] = {{ConnectionType::NonForceCancel, "o"}, {ConnectionType::NonForceCancel, "f"},
        {ConnectionType::NonForceRetry, "ooooo"}, {ConnectionType::NonForceRetry, "oos"},
        {ConnectionType::NonForceRetry, "of"}};
    for (const Case& one : cases)
    {
        SCOPED_TRACE(one.Outcomes);
        const double begin = Loop.Time();
        auto call = Invoke(one.Outcomes, one.Type);
        for (; call.IsPending(); Step()) ASSERT_EQ(Shown(), "");
        EXPECT_EQ(Tries, one.Outcomes.size());
        EXPECT_NEAR(Loop.Time() - begin, double(Tries - 1), 0.01);
        EXPECT_EQ(ResponseIn(call).IsSuccessful(), one.Outcomes.back() == 's');
    }
}

TEST_F(NetworkCallerTests, AFailureOffersWhatTheModeAllows)
{
    using enum ConnectionType;
    Seconds = 1;
    const std::pair<ConnectionType, std::string> cases[] = {{ForceRetry, "Retry"}, {ForceCancel, "Cancel"},
        {ForceRetryCancel, "CancelRetry"}, {InvisibleForceRetry, "Retry"}, {InvisibleForceCancel, "Cancel"},
        {InvisibleForceRetryCancel, "CancelRetry"}};
    for (const auto& [type, buttons] : cases)
    {
        SCOPED_TRACE(int(type));
        auto call = Invoke("os", type);
        Step(0.9);
        EXPECT_EQ(Tree.FindActive("Veil")->Get<Group>().Opacity, type >= InvisibleForceRetry ? 0 : 1);
        for (; Shown() == "connecting"; Step()) {}
        Step(0.3);  // the connecting dialog goes meanwhile
        EXPECT_EQ(Shown(), buttons);

        const bool retries = buttons == "Retry" || type == ForceRetryCancel;
        Press(retries ? "Retry" : "Cancel");
        if (buttons == "CancelRetry") Press(retries ? "Cancel" : "Retry");  // too late
        Step(2);
        EXPECT_EQ(ResponseIn(call).Result, retries ? 7 : 0);
        EXPECT_EQ(Tries, retries ? 2u : 1u);
        EXPECT_EQ(Shown(), "");
    }
}

TEST_F(NetworkCallerTests, AFaultIsReturnedWhileItsTextIsStillShown)
{
    for (auto [outcome, key] : {std::pair{"f", "ConnectRetry"}, {"?", "DefaultFaultMessage"}})
    {
        auto call = Invoke(outcome, ConnectionType::ForceRetry);
        Step(1);
        EXPECT_TRUE(ResponseIn(call).IsFault());
        EXPECT_EQ(Shown(), Project->Get<DynamicTexts>()[key].value());
        Press("Ok");
        Step(1);
        EXPECT_EQ(Shown(), "");
    }
}

TEST_F(NetworkCallerTests, WhatTheOperationThrowsLeavesNoDialog)
{
    Seconds = 1;
    auto call = Invoke("x", ConnectionType::ForceRetryCancel);
    Step(2);
    EXPECT_THROW(ResponseIn(call), std::runtime_error);
    EXPECT_EQ(Shown(), "");
}
