#include "App/GameWorld.h"
#include "Framework/Friends/FriendList.h"
#include "Meta/Friends/Adding/DeepLinkController.h"
#include "Meta/Friends/FriendManager.h"

using FriendLimits = GameWorld;

TEST_F(FriendLimits, WhatTheyForbidDoesNotReachTheServer)
{
    using State = FriendStateType;
    struct Case
    {
        int Friends, Sent;
        std::optional<State> Known;
        std::string Refusal;  // empty: the server is asked
    };
    const Case cases[] = {
        {99, 100, State::RequestReceived, ""},
        {100, 0, State::RequestReceived, "MaxFriendExceed"},
        {100, 99, {}, ""},
        {0, 100, {}, "MaxFriendRequestExceed"},
        {0, 0, State::RequestSent, "FriendRequestAlreadySent"},
        {0, 0, State::Friends, "Request not valid"},
    };
    auto add = [this](State state, std::string id) {
        Friend entry;
        entry.State = state;
        entry.UserHeader.Username = id;
        entry.UserHeader.Id = std::move(id);
        Get<FriendList>().AddFriendLocal(entry);
    };
    for (const Case& test : cases)
    {
        Get<FriendList>().Clear();
        for (int i = 0; i < test.Friends; ++i) add(State::Friends, Format("friend {0}", i));
        for (int i = 0; i < test.Sent; ++i) add(State::RequestSent, Format("asked {0}", i));
        if (test.Known) add(*test.Known, "other");

        EXPECT_EQ(Get<FriendManager>().RefuseToAdd("other"), !test.Refusal.empty());
        Task<Response> answer = Get<FriendManager>().AddFriendByUsername("other");
        EXPECT_EQ(answer.IsPending() ? "" : answer.operator co_await().await_resume().ErrorMessage(), test.Refusal);
        Wait(answer);

        Task<Response> repeated = Get<FriendManager>().AddFriendById("other");
        EXPECT_TRUE(repeated.IsPending()) << "its first answer may have been lost";
        Wait(repeated);
    }
}

TEST(InviteLinks, NameTheirSenderOrNobody)
{
    const std::pair<std::string, std::optional<std::string>> cases[] = {
        {DeepLinkController::InviteLink("http://site", "alice"), "alice"},
        {"game:?addfriend=alice&x=1?more", "alice&x=1"},
        {"http://site/play?ref=1&addfriend=alice", {}},
        {"addfriend=alice", {}},
        {"?addfriend=", {}},
        {"?addfriend=" + std::string(5000, 'a'), {}},
    };
    for (const auto& [link, sender] : cases) EXPECT_EQ(DeepLinkController::InviterIn(link), sender) << link;
}
