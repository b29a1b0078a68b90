#include "Engine/Data/Fields.h"
#include "Engine/Draw/Text.h"
#include "Engine/Interface/Rectangle.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Web/Device.h"
#include "Framework/Inventory/UserInventory.h"
#include "Framework/Teams/ITeamManager.h"
#include "Framework/Teams/MyTeam.h"
#include "Meta/Teams/Chat/Rows/ChatMessageItem.h"
#include "Meta/Teams/Chat/TeamChatBoard.h"
#include "Meta/Teams/Chat/TeamChatPanel.h"
#include "Meta/Teams/TeamPage.h"
#include "Meta/Teams/TeamPlayer.h"
#include "Server/Hosting/InProcessServer.h"

struct TeamChat : testing::Test
{
    TeamPlayer Player{"--account member"};
    TeamChatBoard& Board = Player.Find<TeamChatBoard>();

    TeamChat() { Player.Does("wait InputBar"); }

    // From a stranger, as if the channel had brought it. Answers its row, if it got one.
    ChatMessageItem* Receive(const std::string& id, const std::string& content, GroupMessageType code = {})
    {
        Player.Get<ITeamManager>().TeamMessageSubscriber.Publish(
            {id, code, content, "2024-05-01T12:00:00Z", "stranger", ""});
        Player.Step();
        return Board.FindMessageItem(id);
    }
    static std::string Record(ChatMessageType type, const std::string& content, const std::string& name = "Eve")
    {
        return ToJson(MessageData{.userName = name, .displayName = name, .type = type, .content = content});
    }
    static Text& MessageOf(ChatMessageItem& row, const char* path) { return row.Owner().Child(path)->Get<Text>(); }
};

TEST_F(TeamChat, WhatIsNoMessageGetsNoRow)
{
    const size_t before = Board.Count();
    for (const std::string& content : {std::string("{"), std::string("null"), std::string(R"({"d":[]})"),
             std::string("\xff\xfe"), Record(ChatMessageType::BattleRequest, ""), Record(ChatMessageType(7), ""),
             Record(ChatMessageType::Gift, "forged")})
        EXPECT_FALSE(Receive("odd", content)) << content;
    Receive("unknown", Record(ChatMessageType::TextMessage, "edited"), GroupMessageType::ChatUpdate);
    Receive("unknown", "", GroupMessageType::ChatRemove);
    EXPECT_EQ(Board.Count(), before);
}

TEST_F(TeamChat, NoTextBreaksOutOfItsRow)
{
    const std::string texts[] = {std::string(5000, 'W'), std::string(300, '\n') + "low", "<size=900><color=#f00>",
        "سلام <b> hello ۱۲ (x) 😀 \u202e", "a\xff\xc3 b", "#&{0}", ""};
    int count = 0;
    for (const std::string& text : texts)
    {
        SCOPED_TRACE(count);
        ChatMessageItem* row = Receive(std::to_string(++count), Record(ChatMessageType::TextMessage, text, text));
        ASSERT_TRUE(row);
        for (Text* shown : row->Owner().AllInChildren<Text>())
        {
            if (!shown->Owner().IsActive()) continue;
            EXPECT_LE(shown->Measure().X, shown->Box.X + 1) << shown->Owner().Name;
            EXPECT_LE(shown->Measure().Y, shown->Box.Y + 1) << shown->Owner().Name;
        }
        EXPECT_LT(row->Owner().Get<Rectangle>().Size().Y, 1500);
        for (auto type : {ChatMessageType::Sticker, ChatMessageType::UserEvent, ChatMessageType::ZestlePassActivation})
            EXPECT_TRUE(Receive(std::to_string(++count), Record(type, text, text)));
    }
}

TEST_F(TeamChat, NamesInEventsAreNeitherPlaceholdersNorMarkup)
{
    const std::string kick = ToJson(UserEventData{"A&B", GroupMessageType::UserKicked});
    ChatMessageItem* row = Receive("kick", Record(ChatMessageType::UserEvent, kick, "#</color>"));
    EXPECT_EQ(MessageOf(*row, "Pill/Message").Value,
        "<color=#FE40AE>A&B</color> was kicked out by <color=#FE40AE>" + Text::Literal("#</color>") + "</color>");

    Player.Find<TeamChatPanel>().SendUserBannedMessage("Eve").Forget();
    Player.Does("expect EventRow \"Eve banned by Mina\"");
}

TEST_F(TeamChat, APictureThatAMessageNamesIsNotFetched)
{
    const AvatarData picture{.Type = AvatarType::URL, .Avatar = "http://stranger/counts-readers.png"};
    ChatMessageItem* row = Receive("m", ToJson(MessageData{.profilePic = picture.ToString(), .content = "hi"}));
    EXPECT_EQ(row->Data().Avatar().Avatar, "");
}

TEST_F(TeamChat, AMessageHasOneRowThatFollowsItsEdits)
{
    const size_t before = Board.Count();
    Receive("m", Record(ChatMessageType::TextMessage, "short"));
    ChatMessageItem& row = *Receive("m", Record(ChatMessageType::TextMessage, "short"));
    EXPECT_EQ(Board.Count(), before + 1);
    EXPECT_EQ(row.Data().displayName, "Eve[Left]");

    const float height = row.Owner().Get<Rectangle>().Size().Y;
    Receive("m", Record(ChatMessageType::TextMessage, "one\ntwo\nthree"), GroupMessageType::ChatUpdate);
    EXPECT_GT(row.Owner().Get<Rectangle>().Size().Y, height + 80);
    EXPECT_NEAR(Board.Owner().Get<ScrollView>().NormalisedPosition().Y, 0, 0.001f)
        << "the newest message is seen whole";
    EXPECT_FALSE(Receive("m", "", GroupMessageType::ChatRemove));
    EXPECT_EQ(Board.Count(), before);
}

TEST_F(TeamChat, JoinsThatOvertakeEachOtherOrLoseTheSocketEndWithOneHistory)
{
    const size_t rows = Board.Count();
    for (int frames : {1, 4, 9, 25})
    {
        Player.Find<TeamPage>().ReloadTeam();
        Player.Step(frames);
    }
    Player.Does("wait InputBar");
    EXPECT_EQ(Board.Count(), rows);

    Player.Get<Server::InProcessServer>().DropSockets();
    Player.Does("gone InputBar\n wait InputBar");
    EXPECT_EQ(Board.Count(), rows);
    Player.Does("type InputBar/Message Back\n press Send\n pause 1\n count MyTextRow 1");
}

TEST_F(TeamChat, AHistoryThatIsLostOrLateIsShownOnce)
{
    auto& server = Player.Get<Server::InProcessServer>();
    const auto isHistory = [](const auto& call) {
        return call.Name.starts_with("GET") && call.Name.ends_with("/messages");
    };
    const auto history = std::ranges::find_if(server.Calls, isHistory);
    ASSERT_NE(history, server.Calls.end());
    const std::string request = history->Name;
    const size_t rows = Board.Count();

    server.Hold(request);
    Player.Find<TeamPage>().ReloadTeam();
    Player.Does("wait Page/Wait\n absent InputBar 12");
    server.Release(request);
    Player.Does("wait InputBar");
    EXPECT_EQ(Board.Count(), rows);

    // On a slow line the player may give a join up; the rest of its rows add nothing to the next one.
    server.Hold(request);
    Player.Find<TeamPage>().ReloadTeam();
    Player.Pass(9.7);
    server.Release(request);
    Player.Does("press Wait/TryAgain\n wait InputBar");
    EXPECT_EQ(Board.Count(), rows);
}

TEST_F(TeamChat, CallsThatFailAreToldAndPayNothing)
{
    auto& server = Player.Get<Server::InProcessServer>();
    for (const char* call : {"gift_send", "gift_request"})
        server.FailNext(call, Server::InProcessServer::Failure::Fault);
    Player.Does(R"(mark
        press GiftRow[=0/5]/Help
        text @ServerError
        wallet Coin+0
        press Lives/Request
        press NoNet/Retry
        wait Lives/Request)");

    Player.Get<MyTeam>().Team->Id = "a team that is no more";
    Player.Does("type InputBar/Message Hello\n press Send\n logged SendFailed\n press NoNet/Retry\n wait InputBar\n "
                "absent MyTextRow");
}

TEST_F(TeamChat, NoLivesAreAskedForWhileMoreWaitThanTheInventoryHolds)
{
    auto& gifts = Player.Get<UserInventory>().Items;
    while (gifts.size() < 11) gifts.Add(Format("gift {0}", gifts.size()), UserInventoryItem());
    Player.Does("press Lives/Request\n text @InventoryIsFull 10\n absent MyGiftRow");
    gifts.Remove("gift 10");
    Player.Does("press Lives/Request\n wait MyGiftRow");
}

TEST_F(TeamChat, ALongChatKeepsOnlyTheRowsInSight)
{
    for (int i = 0; i < 500; ++i)
        Receive(std::to_string(i), Record(ChatMessageType::TextMessage, Format("No. {0}", i)));
    Player.Does("text No. 499\n drag 50%,30% 50%,70% 1\n gone \"TextRow[No. 499]\"");
    EXPECT_GT(Board.Count(), 500u);
    EXPECT_LT(Board.Owner().AllInChildren<ChatMessageItem>().size(), 15u);

    Receive("499", Record(ChatMessageType::TextMessage, "edited"), GroupMessageType::ChatUpdate);
    Player.Does("gone \"TextRow[edited]\"\n drag 50%,70% 50%,20% 1\n text edited");
}

TEST_F(TeamChat, AChatWithoutEndLetsItsOldestMessagesGo)
{
    for (int i = 0; i < 1010; ++i) Board.AddMessage({.content = "spam", .messageId = std::to_string(i)});
    EXPECT_EQ(Board.Count(), 1000u);
    EXPECT_FALSE(Board.FindMessageItem("9"));
    EXPECT_TRUE(Board.FindMessageItem("1009"));
}

TEST_F(TeamChat, TheInputBarStaysAboveAKeyboard)
{
    const SceneObject& bar = *Player.Get<SceneTree>().FindActive("InputBar");
    const float rest = bar.Position().Y, keyboard = 150;
    Player.Get<Device>().Keyboard.Publish({keyboard});
    EXPECT_GT(bar.Position().Y, keyboard);
    Player.Get<Device>().Keyboard.Publish({0});
    EXPECT_NEAR(bar.Position().Y, rest, 0.1);
}
