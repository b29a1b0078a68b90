/*
 * Checks what players may do to one another through teams, chat, gifts, friendships, notifications
 * and search. The tests set up their own players on a fresh ServerWorld, send requests and then
 * read the state back, often as another player, since a refusal must also leave things unchanged.
 * The order of steps matters: roles, wallets and Now carry over from one step to the next within a
 * test. Several tests move Now by a second so that one entry is clearly older than the rest.
 */
#include "Framework/Friends/FriendList.h"
#include "Framework/Teams/MyTeam.h"
#include "Framework/Users/UserRequests.h"
#include "Server/ServerWorld.h"
#include <algorithm>

struct Social : ServerWorld
{
    // Asks as the player and finds them in their own team's list. A pending request counts as a
    // role here, JoinRequest; only a player with neither team nor request gives nullopt.
    std::optional<TeamRole> RoleOf(const Player& player)
    {
        MyTeam own;
        FromJson(own, Call(player, "teams_get_current"));
        return own.HasTeam() ? std::optional(own.Team->FindMember(player.Id)->Role) : std::nullopt;
    }
    // Gives back the HTTP status, which callers ignore when the step only sets the scene.
    int Manage(const Player& by, const std::string& team, const char* action, const Player& member)
    {
        return Status(by, "POST", Format("/groups/{0}/{1}?users={2}", team, action, member.Id));
    }
    static std::string Help(const ExchangeItem& request) { return ToJson(SendExchangeDTO{request.Id, 1}); }
    static constexpr const char* Hearts = R"({"Currency": "Heart"})";
};

TEST_F(Social, OnlyAHigherLeadingRoleKicksPromotesAndDemotes)
{
    using enum TeamRole;
    struct Case
    {
        std::optional<TeamRole> By;  // none: the leader of another team
        const char* Action;
        TeamRole On;
        bool IsAllowed;
    };
    // Rows differ in one thing at a time: a CoLeader may promote a JoinRequest to Member, but not
    // a Member to its own rank, and nobody acts on an equal except that no row allows it.
    const Case cases[] = {{Leader, "kick", CoLeader, true}, {Leader, "promote", Member, true},
        {Leader, "promote", CoLeader, true}, {Leader, "demote", CoLeader, true}, {Leader, "demote", Member, false},
        {Leader, "kick", Leader, false}, {CoLeader, "kick", Member, true}, {CoLeader, "promote", JoinRequest, true},
        {CoLeader, "promote", Member, false}, {CoLeader, "kick", CoLeader, false}, {CoLeader, "demote", Leader, false},
        {Member, "kick", Member, false}, {Member, "kick", JoinRequest, false}, {Member, "promote", JoinRequest, false},
        {JoinRequest, "promote", JoinRequest, false}, {{}, "kick", Member, false}};
    for (const Case& one : cases)
    {
        // The distance from the start of the table is the index of the row, which a failure then
        // prints.
        SCOPED_TRACE(&one - cases);
        // New players for each row, because the action of the row before has changed roles and
        // teams.
        Player founder = NewPlayer(), by = NewPlayer(), on = NewPlayer();
        std::string team = NewTeam(founder, {on}, TeamType::Closed);
        // The team is closed, so this makes only a request, the lowest role, from which the loops
        // below climb to the one wanted.
        if (one.By) Call(by, "teams_join", team);
        else NewTeam(by);
        while (RoleOf(on) != one.On) ASSERT_EQ(Manage(founder, team, "promote", on), 200);
        while (one.By && RoleOf(by) != one.By) ASSERT_EQ(Manage(founder, team, "promote", by), 200);

        EXPECT_EQ(Manage(by, team, one.Action, on) == 200, one.IsAllowed);
        // After a kick RoleOf is nullopt, which differs from any role, so one comparison covers
        // kicks, promotions and demotions.
        EXPECT_EQ(RoleOf(on) != one.On, one.IsAllowed);
    }
}

TEST_F(Social, AStrangerOrAPlainMemberCannotEditDeleteOrNotify)
{
    Player leader = NewPlayer(), member = NewPlayer(), stranger = NewPlayer();
    std::string team = NewTeam(leader, {member});
    // The stranger leads a team too, so the refusals show that leading elsewhere gives no rights
    // here.
    NewTeam(stranger);
    for (const Player& player : {member, stranger})
    {
        EXPECT_EQ(StatusOfCall(player, "teams_update", ToJson(UpdateTeamDTO{.Id = team, .Name = "Mine"})), 403);
        EXPECT_EQ(Status(player, "DELETE", "/groups/" + team), 403);
        for (int code : {11, 12, 13})
        {
            // SenderId names the leader, though the request is signed with another player's token;
            // the server must go by the token.
            NotificationDTO forged{
                .ReceiverId = leader.Id, .SenderId = leader.Id, .Code = ServerNotificationCode(code)};
            EXPECT_EQ(StatusOfCall(player, "notification_send", ToJson(forged)), 403);
        }
    }
}

TEST_F(Social, OnlyTheTeamThatKickedAPlayerTellsThemSo)
{
    // Four players for four situations: ben is kicked, carla leaves by herself, anna leads their
    // team and other leads a different one.
    Player anna = NewPlayer(), ben = NewPlayer(), carla = NewPlayer(), other = NewPlayer();
    const std::string team = NewTeam(anna, {ben, carla});
    NewTeam(other);
    auto tell = [&](const Player& by, const Player& whom) {
        return StatusOfCall(by, "notification_send",
            ToJson(NotificationDTO{.ReceiverId = whom.Id, .Code = ServerNotificationCode::GroupUserKicked}));
    };
    // Ben is still a member here, so there is no kick to tell of.
    EXPECT_EQ(tell(anna, ben), 403);
    Status(carla, "POST", "/groups/" + team + "/leave");
    // Carla is gone, but by her own choice, which is not enough.
    EXPECT_EQ(tell(anna, carla), 403);
    Manage(anna, team, "kick", ben);
    EXPECT_EQ(tell(other, ben), 403);
    EXPECT_EQ(tell(anna, ben), 200);
    // The team is open, so he is a member again at once, and the earlier kick no longer entitles
    // anna to the message.
    Call(ben, "teams_join", team);
    EXPECT_EQ(tell(anna, ben), 403);
}

TEST_F(Social, AFullTeamTakesNobodyUntilAPlaceIsFree)
{
    Player leader = NewPlayer(), asker = NewPlayer(), last = NewPlayer();
    const std::string team = NewTeam(leader, {asker}, TeamType::Closed);
    // Sent without a TeamType, the update leaves the team open: those who join from here become
    // members at once, while asker still waits.
    Call(leader, "teams_update", ToJson(UpdateTeamDTO{.Id = team, .Name = "Open"}));
    // The leader is the first member, the loop adds 48 to make 49, and last is the fiftieth. The
    // waiting asker takes up no place.
    for (int members = 1; members < 49; ++members) Call(NewPlayer(), "teams_join", team);
    Call(last, "teams_join", team);

    EXPECT_EQ(StatusOfCall(NewPlayer(), "teams_join", team), 409);
    // Accepting a request needs a free place just as joining does; the refusal must not use the
    // request up, as it is accepted two lines below.
    EXPECT_EQ(Manage(leader, team, "promote", asker), 409);
    EXPECT_EQ(Manage(leader, team, "kick", last), 200);
    EXPECT_EQ(Manage(leader, team, "promote", asker), 200);
    EXPECT_EQ(RoleOf(asker), TeamRole::Member);
}

TEST_F(Social, ATeamKeepsALeaderUntilItsLastMemberLeaves)
{
    Player leader = NewPlayer(), member = NewPlayer(), asker = NewPlayer();
    std::string team = NewTeam(leader, {member, asker}, TeamType::Closed);
    // One promotion only accepts the request, so member is a plain Member and not yet a CoLeader
    // when the leader goes.
    Manage(leader, team, "promote", member);
    Status(leader, "POST", "/groups/" + team + "/leave");
    // Leadership passes to the remaining member, not to asker, whose request is still open.
    EXPECT_EQ(RoleOf(member), TeamRole::Leader);
    Status(member, "POST", "/groups/" + team + "/leave");
    // With its last member the team ends, and the open request goes with it. Otherwise asker would
    // be tied to a team that answers 404 and could not join another.
    EXPECT_EQ(RoleOf(asker), std::nullopt);
    EXPECT_EQ(StatusOfCall(asker, "teams_join", team), 404);
    EXPECT_EQ(StatusOfCall(asker, "teams_join", NewTeam(NewPlayer())), 200);
}

TEST_F(Social, WhoAsksToJoinIsShownToTheTeamAlone)
{
    Player leader = NewPlayer(), member = NewPlayer(), asker = NewPlayer(), other = NewPlayer();
    const std::string team = NewTeam(leader, {member, asker, other}, TeamType::Closed);
    Manage(leader, team, "promote", member);
    // Gives the ids in the order of the answer, and the comparisons below check that order along
    // with who is in it.
    const auto seenBy = [&](const Player& viewer) {
        std::vector<std::string> seen;
        for (const TeamMember& one : Get<TeamData>(viewer, "teams_get_data", team).Members) seen.push_back(one.Id);
        return seen;
    };
    using Ids = std::vector<std::string>;
    for (const Player& inside : {leader, member})
        EXPECT_EQ(seenBy(inside), Ids({leader.Id, member.Id, asker.Id, other.Id}));
    EXPECT_EQ(seenBy(NewPlayer()), Ids({leader.Id, member.Id}));
    // Someone who asks sees their own request, but not that of the other one who waits.
    EXPECT_EQ(seenBy(asker), Ids({leader.Id, member.Id, asker.Id}));
}

TEST_F(Social, WhoChangesTeamsStaysWhenTheNewOneRefuses)
{
    Player anna = NewPlayer(), ben = NewPlayer();
    const std::string annas = NewTeam(anna), bens = NewTeam(ben, {}, TeamType::Closed);
    // Joining is refused to a player who already has a team; only teams_change moves from one to
    // another.
    EXPECT_EQ(StatusOfCall(anna, "teams_join", bens), 409);
    // A required level of 9 is above that of a new player, so the coming refusal is decided by
    // level.
    Call(ben, "teams_update", ToJson(UpdateTeamDTO{.Id = bens, .Name = "Ben", .RequiredLevel = 9}));
    EXPECT_EQ(StatusOfCall(anna, "teams_change", bens), 409);
    // The old team may be left only once the new one has accepted; in the other order anna would
    // now have none.
    EXPECT_EQ(RoleOf(anna), TeamRole::Leader);

    // Ben was alone in his team, so his move also ends it.
    Call(ben, "teams_change", annas);
    EXPECT_EQ(RoleOf(ben), TeamRole::Member);
    EXPECT_EQ(StatusOfCall(anna, "teams_change", bens), 404) << "its last member took it along";
}

TEST_F(Social, AFoundingThatIsRepeatedAnswersTheSameTeamAndIsPaidOnce)
{
    Player founder = NewPlayer();
    const int coins = Owned(founder, "Coin");
    const std::string form = ToJson(CreateTeamDTO{.Name = "Busy  Ants "});  // not as the server keeps it
    const std::string team = Get<TeamData>(founder, "teams_create", form).Id;
    // The stored name has its spaces tidied, so the repeat must be recognised by comparing tidied
    // names, not the text as sent.
    EXPECT_EQ(Get<TeamData>(founder, "teams_create", form).Id, team);
    // A different name is no repeat but a second team, which a player who has one cannot found.
    EXPECT_EQ(StatusOfCall(founder, "teams_create", ToJson(CreateTeamDTO{.Name = "Another"})), 409);
    EXPECT_EQ(Owned(founder, "Coin"), coins - TeamPrice);

    Player poor = NewPlayer();
    // Both began with the same coins, so this leaves TeamPrice - 1, one coin short.
    Call(poor, "generic_sink", Items({{"Coin", coins - TeamPrice + 1}}));
    EXPECT_EQ(StatusOfCall(poor, "teams_create", form), 409);
    EXPECT_EQ(RoleOf(poor), std::nullopt);
}

TEST_F(Social, AChannelIsForItsMembersAndAMessageForItsSender)
{
    Player anna = NewPlayer(), ben = NewPlayer(), stranger = NewPlayer();
    std::string team = NewTeam(anna, {ben});
    NewTeam(stranger);
    auto annas = Connect(anna), bens = Connect(ben), strangers = Connect(stranger);
    for (auto& socket : {annas, bens}) EXPECT_TRUE(Ask(*socket, {.Action = "join", .ChannelId = team}));
    EXPECT_FALSE(Ask(*strangers, {.Action = "join", .ChannelId = team}));
    // The stranger never got into the channel, so an honest message of their own is refused too.
    EXPECT_FALSE(Ask(*strangers, {.Action = "write", .ChannelId = team, .Content = Saying(stranger, "hi")}));
    EXPECT_EQ(Status(stranger, "GET", "/channels/" + team + "/messages"), 403);
    // The socket belongs to ben while the content names anna as its writer.
    EXPECT_FALSE(Ask(*bens, {.Action = "write", .ChannelId = team, .Content = Saying(anna, "I resign")}));

    // ASSERT, because the next line dereferences the MessageId of this answer.
    ASSERT_TRUE(Ask(*annas, {.Action = "write", .ChannelId = team, .Content = Saying(anna, "hi")}));
    SocketRequest change{.ChannelId = team, .MessageId = *annas->LastAnswer.MessageId};
    change.Action = "update";
    change.Content = Saying(ben, "I resign");
    // Even on her own message anna cannot put ben's id as the writer.
    EXPECT_FALSE(Ask(*annas, change));
    // Update comes before remove, since a removed message could not be changed any more. For both,
    // ben fails under his own name because the message is not his, and then anna succeeds.
    for (const char* action : {"update", "remove"})
    {
        change.Action = action;
        change.Content = Saying(ben, "bye");
        EXPECT_FALSE(Ask(*bens, change));
        change.Content = Saying(anna, "hello");
        EXPECT_TRUE(Ask(*annas, change));
    }

    Manage(anna, team, "kick", ben);
    // Written after the kick, so ben must not hear it, although his socket is still connected.
    Ask(*annas, {.Action = "write", .ChannelId = team, .Content = Saying(anna, "good riddance")});
    std::vector<int> heard;
    for (const SocketFrame& frame : bens->Pushed) heard.push_back(int(frame.Message->Code));
    // In order: the message, its update, its removal and ben's own departure. A fifth entry would
    // mean that he still heard the channel.
    EXPECT_EQ(heard, (std::vector{0, 1, 2, 6}));
    EXPECT_EQ(bens->Pushed.back().Message->SenderId, ben.Id);
    EXPECT_TRUE(strangers->Pushed.empty());
}

TEST_F(Social, AMessageBearsTheNamesOfWhoHasSentIt)
{
    Player leader = NewPlayer(), member = NewPlayer();
    const std::string team = NewTeam(leader, {member});
    Call(leader, "users_change_profile", R"({"DisplayName": "Roya"})");
    Call(member, "users_change_profile", R"({"DisplayName": "Sam"})");
    auto socket = Connect(member);
    const auto shownFor = [&](ChatMessageType type) {
        // Claims the leader's shown name in both name fields and gives no userId; the server has
        // to fill in all three from the account behind the socket.
        const MessageData forged{.userName = "Roya", .displayName = "Roya", .type = type, .content = R"({"b": 3})"};
        EXPECT_TRUE(Ask(*socket, {.Action = "write", .ChannelId = team, .Content = ToJson(forged)}));
        // With limit=1 the answer holds only the newest message, the one just written.
        const WebAnswer answer = Send(RequestOf(leader, "GET", "/channels/" + team + "/messages?limit=1"));
        return FromJson<MessageData>(FromJson<ChannelMessageList>(*answer.Text).Messages.at(0).Content);
    };
    // An event carries the shown name as its userName, whereas a text message keeps the account's
    // Username there and has the shown name in displayName.
    EXPECT_EQ(shownFor(ChatMessageType::UserEvent).userName, "Sam");
    const MessageData text = shownFor(ChatMessageType::TextMessage);
    EXPECT_EQ(text.userId, member.Id);
    EXPECT_EQ(text.userName, member.Username);
    EXPECT_EQ(text.displayName, "Sam");
}

TEST_F(Social, OnlyWhoLeadsATeamTellsWhatWasDoneToAMember)
{
    Player leader = NewPlayer(), member = NewPlayer();
    const std::string team = NewTeam(leader, {member});
    auto leaders = Connect(leader), members = Connect(member);
    // Builds the same request for either socket, so only the rank of the sender decides the
    // outcome.
    const auto telling = [&](GroupMessageType event) {
        const MessageData data{.type = ChatMessageType::UserEvent, .content = ToJson(UserEventData{"Roya", event})};
        return SocketRequest{.Action = "write", .ChannelId = team, .Content = ToJson(data)};
    };
    using enum GroupMessageType;
    // Joining and leaving are things members do themselves, so a plain member may tell of them.
    for (const GroupMessageType event : {UserJoined, UserLeft})
        EXPECT_TRUE(Ask(*members, telling(event))) << int(event);
    for (const GroupMessageType event : {UserKicked, UserBanned, UserJoinRequestAccept, GroupCreated})
    {
        EXPECT_FALSE(Ask(*members, telling(event))) << int(event);
        EXPECT_TRUE(Ask(*leaders, telling(event))) << int(event);
    }

    ASSERT_TRUE(Ask(*members, {.Action = "write", .ChannelId = team, .Content = Saying(member, "hi")}));
    // An event refused as a new message must not get in by editing an old one: member's harmless
    // text is to be overwritten with a kick.
    SocketRequest disguised = telling(UserKicked);
    disguised.Action = "update";
    disguised.MessageId = *members->LastAnswer.MessageId;
    EXPECT_FALSE(Ask(*members, disguised));
}

TEST_F(Social, AFloodOfMessagesIsStoppedForTheRestOfItsSecond)
{
    Player anna = NewPlayer();
    const SocketRequest write{.Action = "write", .ChannelId = NewTeam(anna), .Content = Saying(anna, "hi")};
    auto socket = Connect(anna);
    int taken = 0;
    // Ask gives true or false, which adds 1 or 0, so taken counts the accepted messages. All 100
    // fall into one second because Now does not move.
    for (int i = 0; i < 100; ++i) taken += Ask(*socket, write);
    // Only an upper bound, so a stricter limit would pass as well.
    EXPECT_LE(taken, 20);
    ++Now;
    EXPECT_TRUE(Ask(*socket, write));
}

TEST_F(Social, AChatForgetsOnlyItsOldestMessages)
{
    Player anna = NewPlayer();
    const std::string team = NewTeam(anna);
    auto socket = Connect(anna);
    // A second passes after each message, or the limit on floods would refuse most of them.
    for (int i = 0; i < 1005; ++i, ++Now)
        ASSERT_TRUE(Ask(*socket, {.Action = "write", .ChannelId = team, .Content = Saying(anna, std::to_string(i))}));
    auto page = [&](const char* order) {
        const WebAnswer answer = Send(RequestOf(anna, "GET", "/channels/" + team + "/messages?limit=1" + order));
        return FromJson<MessageData>(FromJson<ChannelMessageList>(*answer.Text).Messages.at(0).Content).content;
    };
    // Of messages 0 to 1004 the newest 1000 remain, 5 to 1004: without an order the page begins at
    // the newest, with forward=true at the oldest still kept.
    EXPECT_EQ(page(""), "1004");
    EXPECT_EQ(page("&forward=true"), "5");
}

TEST_F(Social, ALifeRequestIsHelpedOnceByEachTeammateAndClaimedOnceByItsOwner)
{
    Player anna = NewPlayer(), ben = NewPlayer(), carla = NewPlayer(), stranger = NewPlayer(), asker = NewPlayer();
    const std::string team = NewTeam(anna, {ben, carla}, TeamType::Closed);
    for (const Player& member : {ben, carla}) Manage(anna, team, "promote", member);
    // Asker is left unaccepted on purpose, to show that a request to join is not enough to help.
    Call(asker, "teams_join", team);
    NewTeam(stranger);
    // A new player owns five hearts, so anna is down to none and the single heart at the end must
    // come from the gift.
    Call(anna, "generic_sink", Items({{"Heart", 5}}));
    auto request = Get<ExchangeItem>(anna, "gift_request", Hearts);
    EXPECT_EQ(Get<ExchangeItem>(anna, "gift_request", Hearts).Id, request.Id) << "she has not heard the first answer";
    Now += 60;
    // Within the same second the repeat got the first request back; a minute later it counts as a
    // second request and is refused while the first is open.
    EXPECT_EQ(StatusOfCall(anna, "gift_request", Hearts), 409);
    EXPECT_EQ(StatusOfCall(anna, "gift_send", Help(request)), 403);
    // They are told that there is no such request, where anna herself gets 403 for helping her
    // own.
    for (const Player& player : {stranger, asker}) EXPECT_EQ(StatusOfCall(player, "gift_send", Help(request)), 404);
    const int coins = Owned(ben, "Coin");
    // A negative amount must be refused before anything is counted, or it would take help back.
    EXPECT_EQ(StatusOfCall(ben, "gift_send", ToJson(SendExchangeDTO{request.Id, -1})), 400);
    EXPECT_EQ(Get<ExchangeItem>(ben, "gift_send", Help(request)).DonatedAmount, 1);
    EXPECT_EQ(StatusOfCall(ben, "gift_send", Help(request)), 409);
    // Helping leaves the giver's five hearts alone and pays HelpReward in coins.
    EXPECT_EQ(Owned(ben, "Heart"), 5);
    EXPECT_EQ(Owned(ben, "Coin"), coins + HelpReward);

    // The items are keyed by their ids, so the name of the first entry is what inventory_claim
    // expects.
    std::string gift = Get<Json>(anna, "inventory_get")["Items"].Members().at(0).Name;
    EXPECT_EQ(StatusOfCall(ben, "inventory_claim", gift), 404);
    Call(anna, "inventory_claim", gift);
    // Claiming removes the gift, so the second attempt finds nothing and the heart is added only
    // once.
    EXPECT_EQ(StatusOfCall(anna, "inventory_claim", gift), 404);
    EXPECT_EQ(Owned(anna, "Heart"), 1);

    Now += 4 * Hour;
    // The request is now four hours and a minute old. Carla has not helped yet, so 404 comes from
    // its age; having helped already would give 409, as it did for ben.
    EXPECT_EQ(StatusOfCall(carla, "gift_send", Help(request)), 404);
    Call(anna, "gift_request", Hearts);
}

TEST_F(Social, ADonationCostsItsGiver)
{
    // The rule for Heart is put straight into the server's definitions and must be there before
    // anna asks for a donation.
    Game->Act(0, Now, [](Server::Call& call) { call.Defs.Donations.Rules.Add("Heart", {"Heart", 1, 9, 9}); });
    Player anna = NewPlayer(), ben = NewPlayer();
    NewTeam(anna, {ben});
    auto request = Get<ExchangeItem>(anna, "donate_request", Hearts);
    EXPECT_EQ(StatusOfCall(ben, "gift_send", Help(request)), 400) << "that costs nothing, and pays a reward";
    // Ben owns five hearts, so six are too many, and the refusal must take none: giving two
    // afterwards leaves three.
    EXPECT_EQ(StatusOfCall(ben, "donate_send", ToJson(SendExchangeDTO{request.Id, 6})), 409);
    EXPECT_EQ(Get<ExchangeItem>(ben, "donate_send", ToJson(SendExchangeDTO{request.Id, 2})).ReceivedAmount, 2);
    EXPECT_EQ(Owned(ben, "Heart"), 3);
}

TEST_F(Social, ABlockedPlayerCannotAskAgainNorLiftTheBlock)
{
    Player anna = NewPlayer(), ben = NewPlayer();
    Status(ben, "POST", "/friends?names=" + anna.Username);
    EXPECT_EQ(Get<Friend>(anna, "friends_get_one", ben.Id).State, FriendStateType::RequestReceived);
    Status(anna, "POST", "/friends/block?ids=" + ben.Id);
    // Ben tries to clear the block by ending the relation and asking anew, and neither may change
    // what anna has set.
    Status(ben, "DELETE", "/friends?ids=" + anna.Id);
    Status(ben, "POST", "/friends?ids=" + anna.Id);
    EXPECT_EQ(Get<Friend>(anna, "friends_get_one", ben.Id).State, FriendStateType::Banned);
    EXPECT_EQ(Get<Friend>(ben, "friends_get_one", anna.Id).State, FriendStateType::RequestSent)
        << "like anybody who waits for an answer: a block is not given away";

    auto kept = FromJson<NotificationList>(*Send(RequestOf(anna, "GET", "/notifications")).Text).Notifications;
    // Only the request from before the block is kept; the one sent after it adds no notification.
    // ASSERT guards kept[0].
    ASSERT_EQ(kept.size(), 1u);
    // Ben knows the id, but it is anna's notification, so his deletion must have no effect.
    Status(ben, "DELETE", "/notifications?ids=" + kept[0].Id);
    EXPECT_NE(Send(RequestOf(anna, "GET", "/notifications")).Text->find(ben.Id), std::string::npos);
    Status(anna, "DELETE", "/notifications?ids=" + kept[0].Id);
    EXPECT_EQ(Send(RequestOf(anna, "GET", "/notifications")).Text->find(ben.Id), std::string::npos);
}

TEST_F(Social, AFullListOfFriendsTakesNobodyAndLosesNobody)
{
    Player anna = NewPlayer(), last = NewPlayer();
    auto listOf = [&](const Player& player) { return Call(player, "friends_get"); };
    for (int friends = 0; friends < FriendList::MaxFriends; ++friends)
    {
        Player other = NewPlayer();
        Status(other, "POST", "/friends?ids=" + anna.Id);
        // Asking someone who has already asked accepts them, so every round adds one friend.
        ASSERT_EQ(Status(anna, "POST", "/friends?ids=" + other.Id), 200);
    }
    // The request itself still goes through, though anna has only friends in a full list; it is
    // her acceptance that fails.
    ASSERT_EQ(Status(last, "POST", "/friends?ids=" + anna.Id), 200);
    // Taken after the request, so that the comparison covers last's waiting entry too: a refused
    // acceptance must change neither side.
    const std::string annas = listOf(anna), lasts = listOf(last);
    EXPECT_EQ(Status(anna, "POST", "/friends?ids=" + last.Id), 409);
    EXPECT_EQ(listOf(anna), annas);
    EXPECT_EQ(listOf(last), lasts);
}

TEST_F(Social, AFriendCanAskHoweverManyStrangersHaveAsked)
{
    Player anna = NewPlayer(), ben = NewPlayer(), carla = NewPlayer();
    auto stateOf = [&](const Player& other) { return Get<Friend>(anna, "friends_get_one", other.Id).State; };
    Status(ben, "POST", "/friends?ids=" + anna.Id);
    // Makes ben's request older than all that follow, and so the first to be pushed out.
    ++Now;
    // With ben's there is one more request than the list holds, so he drops out here, and carla's
    // then pushes out another.
    for (int strangers = 0; strangers < FriendList::MaxFriends; ++strangers)
        ASSERT_EQ(Status(NewPlayer(), "POST", "/friends?ids=" + anna.Id), 200);
    ASSERT_EQ(Status(carla, "POST", "/friends?ids=" + anna.Id), 200);
    EXPECT_EQ(stateOf(carla), FriendStateType::RequestReceived);
    FriendList annas;
    FromJson(annas, Call(anna, "friends_get"));
    EXPECT_EQ(annas.GetAll().size(), size_t(FriendList::MaxFriends));

    EXPECT_NE(stateOf(ben), FriendStateType::RequestReceived);
    // Only anna's entry was dropped. Ben's side still holds his request, so her asking him
    // completes the friendship at once.
    Status(anna, "POST", "/friends?ids=" + ben.Id);
    EXPECT_EQ(stateOf(ben), FriendStateType::Friends) << "he still waits for her answer";
}

TEST_F(Social, AClosedTeamCanBeAskedHoweverManyHaveAsked)
{
    constexpr int MostRequests = 50;
    Player leader = NewPlayer(), first = NewPlayer(), last = NewPlayer();
    const std::string team = NewTeam(leader, {first}, TeamType::Closed);
    auto firsts = Connect(first);
    // Makes the first request the oldest without doubt.
    ++Now;
    // Adds 49 to the one of first, which makes exactly 50, so nobody has been pushed out yet.
    for (int requests = 1; requests < MostRequests; ++requests) Call(NewPlayer(), "teams_join", team);
    EXPECT_EQ(RoleOf(first), TeamRole::JoinRequest);
    Call(last, "teams_join", team);
    EXPECT_EQ(RoleOf(last), TeamRole::JoinRequest);
    EXPECT_EQ(RoleOf(first), std::nullopt);
    // Being pushed out is the only thing that first is told; the requests of others are not shown
    // to those who wait.
    ASSERT_EQ(firsts->Pushed.size(), 1u);
    EXPECT_EQ(firsts->Pushed[0].Notification->Code, ServerNotificationCode::GroupUserKicked);
}

TEST_F(Social, NotificationsPushOutOnlyTheOldestOfTheSameReceiver)
{
    Player anna = NewPlayer(), ben = NewPlayer(), carla = NewPlayer();
    auto of = [&](const Player& player) {
        return FromJson<NotificationList>(*Send(RequestOf(player, "GET", "/notifications")).Text).Notifications;
    };
    // Gives ben the oldest notification on the server, which the flood for anna must not push out.
    Status(anna, "POST", "/friends?ids=" + ben.Id);
    // Asking and taking back, 70 times over, brings anna more notifications than the 100 that are
    // kept.
    for (int i = 0; i < 70; ++i)
        for (const char* change : {"POST", "DELETE"}) Status(carla, change, "/friends?ids=" + anna.Id);
    const std::string newest = of(anna).back().Id;
    Status(ben, "POST", "/friends?ids=" + anna.Id);
    EXPECT_EQ(of(anna).size(), 100u);
    EXPECT_EQ(of(anna).back().SenderId, ben.Id);
    // Index 99 is ben's and 98 is the one that was newest before, so room was made at the old end.
    EXPECT_EQ(of(anna).at(98).Id, newest);
    EXPECT_EQ(of(ben).size(), 1u);
}

// The longest texts that the game's fields take, of letters that need several bytes each.
TEST_F(Social, WhatFitsIntoAFieldOfTheGameIsKeptWholeAndMuchMoreIsRefused)
{
    Player anna = NewPlayer();
    const std::string team = NewTeam(anna);
    auto socket = Connect(anna);
    auto letters = [](int count) {
        std::string text;
        while (count-- > 0) text += "\U0001F980";
        return text;
    };
    // Write tells whether the server accepted the text, and Read fetches what it has kept, so one
    // loop can test fields with quite different requests.
    struct
    {
        const char* What;
        int Longest;
        std::function<bool(const std::string&)> Write;
        std::function<std::string()> Read;
    } cases[] = {{"the name of a player", 20,
                     [&](auto& text) {
                         return StatusOfCall(anna, "users_change_profile",
                                    Json(Json::Object{{"DisplayName", text}}).Text()) == 200;
                     },
                     [&] { return Get<Json>(anna, "users_get_profile")["Profile"]["DisplayName"].AsText(); }},
        {"the name of a team", 20,
            [&](auto& text) {
                return StatusOfCall(anna, "teams_update", ToJson(UpdateTeamDTO{.Id = team, .Name = text})) == 200;
            },
            [&] { return Get<TeamData>(anna, "teams_get_data", team).Name; }},
        {"the description of a team", 100,
            [&](auto& text) {
                const UpdateTeamDTO form{.Id = team, .Name = "Team", .Description = text};
                return StatusOfCall(anna, "teams_update", ToJson(form)) == 200;
            },
            [&] { return Get<TeamData>(anna, "teams_get_data", team).Description; }},
        {"a message", 200,
            [&](auto& text) {
                return Ask(*socket, {.Action = "write", .ChannelId = team, .Content = Saying(anna, text)});
            },
            [&] {
                const WebAnswer answer = Send(RequestOf(anna, "GET", "/channels/" + team + "/messages?limit=1"));
                return FromJson<MessageData>(FromJson<ChannelMessageList>(*answer.Text).Messages.at(0).Content).content;
            }}};
    for (const auto& [what, longest, write, read] : cases)
    {
        SCOPED_TRACE(what);
        EXPECT_TRUE(write(letters(longest)));
        EXPECT_FALSE(write(letters(5000)));
        // Read only after the refusal, so this shows both that the longest text was not cut and
        // that the refused one did not replace it.
        EXPECT_EQ(read(), letters(longest));
    }
}

TEST_F(Social, AFriendshipEndsForItsTwoAlone)
{
    const std::vector<Player> players = {NewPlayer(), NewPlayer(), NewPlayer()};
    // Every pair asks both ways, and the second request accepts the first, so all three are
    // friends with each other.
    for (const Player& one : players)
        for (const Player& other : players)
            if (one.Id != other.Id) Status(one, "POST", "/friends?ids=" + other.Id);
    Status(players[0], "DELETE", "/friends?ids=" + players[1].Id);
    for (const Player& one : players)
        for (const Player& other : players)
        {
            FriendList list;
            FromJson(list, Call(one, "friends_get"));
            const bool isThird = one.Id == players[2].Id || other.Id == players[2].Id;
            // Only pairs with players[2] remain: of the nine combinations four are friends, the
            // two between the first and second are not, and three compare a player with
            // themselves.
            EXPECT_EQ(list.FindFriendById(other.Id) != nullptr, isThird && one.Id != other.Id);
        }
}

TEST_F(Social, ASearchKeepsToItsConditions)
{
    // Level 50 lets member into the team below that requires 40.
    Player low = NewPlayer(), high = NewPlayer(), member = NewPlayer(50);
    Call(low, "teams_create", ToJson(CreateTeamDTO{.Name = "Ants", .RequiredLevel = 20}));
    const CreateTeamDTO form{.Name = "Bees", .TeamType = TeamType::Closed, .RequiredLevel = 40};
    const std::string bees = Get<TeamData>(high, "teams_create", ToJson(form)).Id;
    Call(member, "teams_join", bees);
    // Accepting the request gives Bees two members against one in Ants, which the search by
    // MaxUserCount relies on.
    Manage(high, bees, "promote", member);

    // UnlockLevel keeps teams that require at most that level: 20 finds Ants, which requires 20,
    // and 19 finds nothing. The order of the names counts as well, so a Limit of 1 must give Bees.
    const std::pair<SearchTeamDTO, const char*> cases[] = {{{}, "Bees Ants "}, {{.UnlockLevel = 20}, "Ants "},
        {{.UnlockLevel = 19}, ""}, {{.OpenState = TeamType::Closed}, "Bees "}, {{.OpenState = TeamType::Open}, "Ants "},
        {{.MaxUserCount = 1}, "Ants "}, {{.LangTag = "xx"}, ""}, {{.Limit = 1}, "Bees "}};
    for (const auto& [search, found] : cases)
    {
        std::string names;
        for (const TeamData& team : Get<std::vector<TeamData>>(low, "teams_search", ToJson(search)))
            names += team.Name + " ";
        EXPECT_EQ(names, found) << ToJson(search);
    }
}

TEST_F(Social, WhatIsTypedIntoASearchIsOnlyText)
{
    for (const char* name : {"100% Cats", "Dogs", "x'; DROP TABLE teams; --", "ستاره\u200cهای کوهی", "Олег"})
        Call(NewPlayer(), "teams_create", ToJson(CreateTeamDTO{.Name = name}));
    Player anna = NewPlayer();
    // A typed percent sign or underscore stands for itself: "0% c" is found within "100% Cats",
    // while "D_gs" does not match "Dogs". Upper and lower case are alike, in Cyrillic too.
    const std::pair<const char*, size_t> cases[] = {{"dOG", 1}, {"0% c", 1}, {"D_gs", 0}, {"D%s", 0}, {"'; DROP", 1},
        {"ستاره هاي كوهي", 1},  // from another keyboard
        {"ОЛЕГ", 1}};
    for (auto [typed, found] : cases)
    {
        // The outer percent signs ask for a match anywhere in the name; those inside the typed
        // text must not act the same way.
        std::string search = ToJson(SearchTeamDTO{.Name = Format("%{0}%", typed)});
        EXPECT_EQ(Get<std::vector<TeamData>>(anna, "teams_search", search).size(), found) << typed;
    }
}

TEST_F(Social, ANameIsOneLineThatCannotTurnTheTextAroundIt)
{
    // Runs of white space become one space, the ends are trimmed, and control characters and marks
    // of text direction are dropped. The zero-width non-joiner within a Persian word stays,
    // because its spelling needs it.
    const std::pair<const char*, const char*> cases[] = {{" Anna\n\tB\x1b\x7f ", "Anna B"},
        {"\u202eAnna\u2066", "Anna"}, {"گل\u200cها", "گل\u200cها"}, {"Anna\u3000\u00a0B", "Anna B"}};
    for (auto [sent, kept] : cases)
    {
        Player player = NewPlayer();
        Call(player, "users_change_profile", Json(Json::Object{{"DisplayName", sent}}).Text());
        auto team = Get<TeamData>(player, "teams_create", ToJson(CreateTeamDTO{.Name = sent, .Description = sent}));
        EXPECT_EQ(team.Name, kept);
        EXPECT_EQ(team.Description, kept);
        // The founder's shown name is cleaned by the same rules and appears in the list of
        // members.
        EXPECT_EQ(team.Members.at(0).DisplayName, kept);
    }
    const std::string blank = ToJson(CreateTeamDTO{.Name = " \n\u200c\u3000"});
    // A name that was sent but has nothing visible is kept as a single space, while a form without
    // a name is refused.
    EXPECT_EQ(Get<TeamData>(NewPlayer(), "teams_create", blank).Name, " ");
    EXPECT_EQ(StatusOfCall(NewPlayer(), "teams_create", ToJson(CreateTeamDTO{})), 400);
}

TEST_F(Social, APictureLeadsNobodyAwayFromThisServer)
{
    // A picture on this server is shown under the host by which the viewer reached it; one from
    // elsewhere is shown as no address at all.
    const std::pair<const char*, const char*> cases[] = {
        {"http://localhost:8470/portraits/google-p1", "http://home:8470/portraits/google-p1"},
        {"http://stranger/counts-visitors.png", ""}};
    Player anna = NewPlayer(), ben = NewPlayer();
    for (auto [sent, shown] : cases)
    {
        ChangeProfileDTO change;
        change.SetAvatar({.Type = AvatarType::URL, .Avatar = sent});
        Call(anna, "users_change_profile", ToJson(change));
        // Built by hand instead of through Call, because the Host header has to be set; hence the
        // two steps of parsing below.
        WebRequest visit = CallOf(ben, "users_get_profile", anna.Id);
        visit.SetHeader("Host", "home:8470");
        const Json profile = Json::Parse(Json::Parse(*Send(visit).Text)["payload"].AsText())["Profile"];
        EXPECT_EQ(profile["AvatarURL"].AsText(), shown);
    }
    EXPECT_EQ(StatusOfCall(anna, "users_change_profile", R"({"Avatar": "{\"a\":9,\"b\":\"http://stranger/\"}"})"), 400)
        << "games could take an unknown kind of avatar for an address";
}
