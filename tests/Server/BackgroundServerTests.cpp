#include "Framework/Network/Protocol.h"
#include "Server/ClientWorld.h"
#include "Server/Hosting/BackgroundServer.h"

using BackgroundServerTests = ClientWorld;

TEST_F(BackgroundServerTests, FinishesWhatItWasGivenAndItsSocketsMayOutliveIt)
{
    auto settings = Server::ServerSettings::Read(Authored);
    WebRequest signIn;
    signIn.Method = "POST";
    signIn.Address = "/session/device";
    signIn.Body = ToJson(SignInRequest{.Id = "some-device-id", .Create = true});
    signIn.SetHeader(Protocol::ServerKeyHeader, settings.Key);
    auto answer = std::make_shared<PendingAnswer>();
    auto inbox = std::make_shared<SocketInbox>();
    std::unique_ptr<ISocketPeer> socket;
    {
        Server::BackgroundServer server(Authored, Time, settings);
        server.Send(signIn, answer);
        socket = server.Connect({}, inbox);
    }
    socket->Receive("{}");
    ASSERT_TRUE(answer->IsSet());
    EXPECT_EQ(answer->Take().Status, 200);
    EXPECT_EQ(inbox->Take()->Text, Protocol::UnauthorizedLine);
}
