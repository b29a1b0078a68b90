/*
 * Tests gifts and donations between players, and inventory items that arrive by notification,
 * against a scripted server. A test sets the server's answers, calls the exchange API or pushes a
 * notification, and then looks at the inbox, the published updates or the requests the server
 * heard. The player is loaded before faults and watches are set, so these do not meet the traffic
 * of the loading.
 */
#include "Framework/Exchanges/IExchangeApi.h"
#include "Framework/Inventory/UserInventory.h"
#include "Framework/Notification/NotificationManager.h"
#include "Framework/Player/PlayerWorld.h"
#include "Framework/Users/MyProfile.h"

struct ExchangeTests : PlayerWorld
{
    // The moment at which the items made here end, one minute after the world's Today.
    static constexpr int64_t InAMinute = 1714521660;

    static std::string Item(const char* id, const char* requester, int received, int donated = 0)
    {
        // The values go by position. The 5 is the amount that completes a request, as the first
        // test shows.
        return ToJson(ExchangeItem{id, requester, "", "Heart", "", 1, received, 5, donated, {}, 0, InAMinute});
    }
    void Push(ServerNotificationCode code, const std::string& content, bool isPersistent = false)
    {
        SocketFrame frame;
        // The id n1 is the one that the DELETE in the last test must name.
        frame.Notification = ServerNotification{"n1", code, "", content, "", isPersistent};
        Server.Push(frame);
        // Gives the client frames to handle the push before the test looks at the result.
        Step(5);
    }
    void PushItem(const std::string& item)
    {
        Push(ServerNotificationCode::ExchangeUpdated, R"({"item": )" + item + "}");
    }
    std::string Inbox()
    {
        std::string text;
        for (const ExchangeItem& item : Get<ExchangesInbox>().Items)
            text += Format("{0}:{1}/{2} ", item.Id, item.ReceivedAmount, item.DonatedAmount);
        return text;
    }
};

TEST_F(ExchangeTests, TheInboxFollowsAnswersPushesAndTheClock)
{
    LoadAndSettle();
    auto& exchanges = Get<IExchangeApi>();
    Say("gift_request", Item("mine", "me", 0));
    EXPECT_EQ(Await(exchanges.RequestGift({"Heart", {}})).Result.Id, "mine");
    EXPECT_EQ(Get<MyProfile>().Profile()->FindMetaData("LastExchangeTS")->AsWhole(), InAMinute - 60);

    PushItem(Item("old", "sara", 0));
    PushItem(Item("new", "sara", 0));
    Say("gift_send", Item("new", "sara", 1, 1));
    Await(exchanges.SendGift({"new", 1}));
    PushItem(Item("new", "sara", 2));
    // Sara's newer request has replaced her old one. The last push said 2 received and 0 donated,
    // yet the 1 donated, known from the answer to SendGift, is kept.
    EXPECT_EQ(Inbox(), "mine:0/0 new:2/1 ");
    // With 5 of 5 received the player's own request is complete and leaves the inbox.
    PushItem(Item("mine", "me", 5));
    EXPECT_EQ(Inbox(), "new:2/1 ");

    Watch<DoneExchangesUpdate>();
    // Exactly the end of the remaining item, so an item is already over at its last second.
    Get<Clock>().Set(Today + std::chrono::minutes(1));
    Step(Second);
    EXPECT_EQ(Inbox(), "");
    EXPECT_EQ(Published, "DoneExchangesUpdate ");
}

TEST_F(ExchangeTests, GiftsAnswerAFaultAndDonationsThrowIt)
{
    LoadAndSettle();
    Watch<DoneExchangesUpdate, DoneUserUpdate, NeedWalletUpdate>();
    Server.Answer("*", ScriptedServer::Fault());
    auto& exchanges = Get<IExchangeApi>();
    EXPECT_TRUE(Await(exchanges.RequestGift({})).IsFault());
    EXPECT_TRUE(Await(exchanges.SendGift({})).IsFault());
    // Gifts hand the fault back in their response and donations throw it, so callers must handle
    // the two differently.
    EXPECT_THROW(Await(exchanges.RequestDonate({})), ResponseException);
    EXPECT_THROW(Await(exchanges.SendDonate({})), ResponseException);
    EXPECT_EQ(Published, "");
}

TEST_F(ExchangeTests, HelpKeepsItsRequestIdUntilItIsAnswered)
{
    LoadAndSettle();
    auto idOfHelp = [&] {
        Await(Get<IExchangeApi>().SendGift({"new", 1}));
        return Server.Requests.back().HeaderOf(Protocol::RequestIdHeader);
    };
    Break("gift_send");
    const std::string lost = idOfHelp();
    Server.Answer("/call/gift_send", ScriptedServer::Fault());
    // The first call got no answer, so the second repeats its id and the server can recognise the
    // retry. The fault is an answer, so the third call gets a new id.
    EXPECT_EQ(idOfHelp(), lost);
    EXPECT_NE(idOfHelp(), lost) << "the server would repeat its refusal for ever";
}

TEST_F(ExchangeTests, ArrivingItemsAreMergedAndTheirNotificationIsDeleted)
{
    constexpr auto Code = ServerNotificationCode::InventoryUpdated;
    Say("inventory_get", R"({"Items": {"a": {"Id": "a", "SenderName": "Sara"}}})");
    LoadAndSettle();
    Watch<DoneInventoryUpdate>();
    Server.Answer("/notifications", WebAnswer::Of(200, R"({"Notifications": [{"Code": 12}, {"Code": 10}]})"));
    int heard = 0;
    Await(Get<NotificationManager>().Subscribe(
        Code, [&](const ServerNotification&) { ++heard; }, true));
    // Two notifications were waiting, but only one had the subscribed code.
    EXPECT_EQ(heard, 1);

    Forget();
    for (const char* unusable : {"[", "{}", R"({"items": 1})"}) Push(Code, unusable, true);
    EXPECT_EQ(heard, 4) << "a handler that fails keeps nothing from the next";
    // Content that could not be used leads to no DELETE, although the handlers were called.
    EXPECT_EQ(Server.Heard, Texts{});

    Push(Code, R"({"items": [{"Id": "a"}, {"Id": "b"}]})", true);
    EXPECT_EQ(Get<UserInventory>().Items.size(), 2u);
    // The arriving a names no sender; a plain replacement would have lost the name.
    EXPECT_EQ(Get<UserInventory>().Items.at("a").SenderName, "Sara");
    EXPECT_EQ(Published, "DoneInventoryUpdate DoneInventoryUpdate ");
    EXPECT_EQ(Server.Heard, Texts{"DELETE /notifications?ids=n1"});
}
