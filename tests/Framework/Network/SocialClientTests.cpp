#include "Framework/Chat/ChatApi.h"
#include "Framework/Exchanges/Exchanges.h"
#include "Framework/Friends/FriendList.h"
#include "Framework/Friends/IFriendAPI.h"
#include "Framework/Network/ScriptedServer.h"
#include "Framework/Network/SocialInstaller.h"
#include "Framework/Notification/NotificationApi.h"
#include "Framework/Notification/NotificationManager.h"
#include "Framework/Sync/IStorageSync.h"
#include "Framework/Sync/ServerReads.h"
#include "Framework/Teams/ITeamManager.h"
#include "Framework/Teams/ITeamsApi.h"
#include "Framework/Teams/MyTeam.h"
#include "Framework/Tournament/ILeaderboardApi.h"
#include "Framework/Tournament/ITournamentApi.h"
#include "Framework/Users/IUsersApi.h"
#include "Framework/Users/MyProfile.h"
#include "Framework/Users/Social/FacebookManager.h"
#include "Framework/Users/Social/IFacebookApi.h"
#include <random>
#include <sstream>

namespace
{
using Texts = std::vector<std::string>;

// Reads succeed at once, and do what the test says.
struct ScriptedSync : IStorageSync
{
    std::function<void()> OnRead = [] {};

    static Task<Response> Done() { co_return Response::Success(); }
    Task<Response> Get(OnlineStorageObject& object) override { return OnlineGet(object); }
    Task<Response> OnlineGet(OnlineStorageObject&) override { return OnRead(), Done(); }
    Task<> Save(OnlineStorageObject&) override { return {}; }
    Task<Response> DevSet(DefinitionObject&, std::string) override { return Done(); }
    Task<Response> DevGet(DefinitionObject&) override { return Done(); }
};

struct SocialClientTests : ScriptedWorld
{
    std::string Published;  // a letter for each message

    void AddClients(Scope& project) override
    {
        project.AddTopics<NeedTeamUpdate, DoneTeamUpdate, NeedExchangesUpdate, DoneExchangesUpdate, NeedFriendsUpdate,
            DoneFriendsUpdate, DoneUserUpdate>();
        FromJson(project.Add<MyProfile>(), R"({"Profile": {"Id": "me", "Username": "Me"}})");
        project.Add<MyTeam>();
        project.Add<FriendList>();
        project.Add<ExchangesInbox>();
        project.Add<ScriptedSync, IStorageSync>();
        project.Add<NotificationManager>();
        project.Add<NotificationApi, INotificationApi>();
        AddSocialClients(project);
    }
    void SetUp() override
    {
        ScriptedWorld::SetUp();
        Step(20);
        Note<DoneTeamUpdate>('T'), Note<NeedTeamUpdate>('t'), Note<DoneUserUpdate>('U');
        Note<DoneExchangesUpdate>('E'), Note<NeedExchangesUpdate>('e');
        Note<DoneFriendsUpdate>('F'), Note<NeedFriendsUpdate>('f');
    }
    template <class Message> void Note(char letter)
    {
        Get<Topic<Message>>().Subscribe({}, [this, letter](const Message&) { Published += letter; });
    }

    // "me0 b2": ids with their roles.
    void SetTeam(const std::string& members, const std::string& id = "t1")
    {
        TeamData& team = *(Get<MyTeam>().Team = std::make_shared<TeamData>());
        team.Id = id;
        std::istringstream words(members);
        for (std::string word; words >> word;)
        {
            team.Members.emplace_back().Id = word.substr(0, word.size() - 1);
            team.Members.back().Role = TeamRole(word.back() - '0');
        }
    }
    std::string Members()
    {
        if (!Get<MyTeam>().Team) return "no team";
        std::string text;
        for (const TeamMember& member : Get<MyTeam>().Team->Members)
            text += (text.empty() ? "" : " ") + member.Id + std::to_string(int(member.Role));
        return text;
    }
    Texts HeardWithoutNotices()
    {
        std::erase_if(
            Server.Heard, [](const std::string& line) { return line.find("notification_send") != line.npos; });
        return std::exchange(Server.Heard, {});
    }
    void PushMessage(GroupMessageType code, const std::string& sender, const std::string& team)
    {
        Server.Push({0, {}, ChatChannel{team, team}, {}, TeamMessage{"m", code, "", "", sender, sender}, {}});
        Step(10);
    }
    void PushNotification(ServerNotificationCode code)
    {
        Server.Push({0, {}, {}, {}, {}, ServerNotification{"n1", code, "", "{}", "b", true}});
        Step(10);
    }

    // A history, newest first, a minute apart: c is a chat message, m one of the player's, anything else an event.
    void SetHistory(std::string kinds)
    {
        Server.Scripts["/channels/t1/messages"] = [kinds](const WebRequest& request) {
            const WebAddress address = *WebAddress::Parse(request.Address);
            size_t at = std::stoul("0" + address.ValueOf("cursor"));
            ChannelMessageList page;
            for (int left = std::stoi(address.ValueOf("limit")); left > 0 && at < kinds.size(); --left, ++at)
                page.Messages.push_back({std::to_string(at), GroupMessageType(kinds[at] == 'e' ? 3 : 0), "{}",
                    Clock::ToIso(Today - std::chrono::minutes(at)), "b", kinds[at] == 'm' ? "Me" : "Bahar"});
            if (at < kinds.size()) page.NextCursor = std::to_string(at);
            return WebAnswer::Of(200, ToJson(page));
        };
    }

    struct Operation
    {
        const char* Name;
        bool Throws;  // the server's errors
        std::function<Response()> Run;
    };
    std::vector<Operation> Operations()
    {
        auto& teams = Get<ITeamsApi>();
        auto& users = Get<IUsersApi>();
        auto& friends = Get<IFriendAPI>();
        auto& boards = Get<ILeaderboardApi>();
        auto& cups = Get<ITournamentApi>();
        return {
            {"CreateTeam", true, [&] { return Await(teams.CreateTeam({})); }},
            {"UpdateTeam", false, [&] { return Await(teams.UpdateTeam({})); }},
            {"SearchTeam", false, [&] { return Await(teams.SearchTeam({})); }},
            {"GetTeamsToJoin", false, [&] { return Await(teams.GetTeamsToJoin()); }},
            {"GetMembers", false, [&] { return Await(teams.GetMembers("t")); }},
            {"DeleteTeam", false, [&] { return Await(teams.DeleteTeam()); }},
            {"Promote", false, [&] { return Await(teams.Promote({})); }},
            {"Kick", false, [&] { return Await(teams.Kick({})); }},
            {"ChangeTeam", false, [&] { return Await(teams.ChangeTeam("t")); }},
            {"GetProfileByUserId", true, [&] { return Await(users.GetProfileByUserId("b")); }},
            {"GetProfileByUsername", false, [&] { return Await(users.GetProfileByUsername("b")); }},
            {"ChangeProfile", true, [&] { return Await(users.ChangeProfile({})); }},
            {"SearchUsers", true, [&] { return Await(users.SearchUsers("", 5)); }},
            {"GoogleSignIn", false, [&] { return Await(users.GoogleSignIn("g")); }},
            {"AddFriendById", false, [&] { return Await(friends.AddFriendById("b")); }},
            {"DeleteFriend", false, [&] { return Await(friends.DeleteFriend("b")); }},
            {"ImportFriends", false, [&] { return Await(Get<IFacebookApi>().ImportFriends("f")); }},
            {"CreateLeaderboard", true, [&] { return Await(boards.CreateLeaderboard({})); }},
            {"GetPlayersRecords", false, [&] { return Await(boards.GetPlayersRecords({})); }},
            {"GetTeamRecords", false, [&] { return Await(boards.GetTeamRecords({})); }},
            {"GetInTeamTournament", false, [&] { return Await(cups.GetInTeamTournament()); }},
            {"ClaimLevelTournament", false, [&] { return Await(cups.ClaimLevelTournament("l")); }},
            {"OpenInTeamTournamentChest", false, [&] { return Await(cups.OpenInTeamTournamentChest(2)); }},
            {"ClaimTeamsTournament", false, [&] { return Await(cups.ClaimTeamsTournament()); }},
        };
    }
};
}  // namespace

TEST_F(SocialClientTests, AnOperationThatFailsChangesNothing)
{
    SetTeam("me0 b2");
    for (const std::optional<WebAnswer>& answer : {std::optional(Server.Fault()), std::optional<WebAnswer>()})
    {
        Server.Answer("*", answer ? WebAnswer::Of(400, *answer->Text) : answer);
        for (const Operation& operation : Operations())
        {
            if (operation.Throws) EXPECT_THROW(operation.Run(), ResponseException) << operation.Name;
            else EXPECT_FALSE(operation.Run().IsSuccessful()) << operation.Name;
        }
    }
    Await(Get<IConnection>().Disconnect());
    Get<Web>().IsUnplugged = true;
    for (const Operation& operation : Operations())
        EXPECT_EQ(operation.Run().ErrorMessage(), "offline") << operation.Name;
    EXPECT_EQ(Await(Get<IChatApi>().SendMessage({})).ErrorMessage(), "offline");
    EXPECT_EQ(Members(), "me0 b2");
    EXPECT_EQ(Published, "");
}

TEST_F(SocialClientTests, WhoLeavesDoesNotLeaveATeamWithoutALeader)
{
    const std::string promote = "POST /groups/t1/promote?users=", leave = "POST /groups/t1/leave";
    const std::pair<const char*, Texts> cases[] = {
        {"me0", {"DELETE /groups/t1"}},
        {"me0 b3 c3", {"DELETE /groups/t1"}},
        {"me0 b2 c1 d1", {promote + "c&role=1", leave}},
        {"b3 me0 c2 d2", {promote + "c&role=2", promote + "c&role=1", leave}},
        {"me0 b0 c1", {leave}},
        {"b0 me2", {leave}},
    };
    for (const auto& [members, calls] : cases)
    {
        SCOPED_TRACE(members);
        SetTeam(members);
        Published.clear();
        EXPECT_EQ(Await(Get<ITeamsApi>().LeaveTeam()).Result, calls.back() != leave);
        EXPECT_EQ(HeardWithoutNotices(), calls);
        EXPECT_EQ(Members() + Published, "no teamTe");
    }
    EXPECT_TRUE(Await(Get<ITeamsApi>().LeaveTeam()).IsSuccessful()) << "the answer to a first try was lost";
    SetTeam("b0");
    EXPECT_THROW(Await(Get<ITeamsApi>().LeaveTeam()), std::runtime_error);
    EXPECT_EQ(HeardWithoutNotices(), Texts{});
}

TEST_F(SocialClientTests, JoiningAnswersWithTheTeamAsItIsReadBack)
{
    auto& teams = Get<ITeamsApi>();
    Task<ResponseOf<TeamData>> joining = teams.JoinTeam("t1");
    Step(10);
    EXPECT_EQ(Published, "te");
    SetTeam("b0 me3");
    Get<Topic<DoneTeamUpdate>>().Publish();
    EXPECT_EQ(Await(joining).Result.Members.size(), 2u);
    EXPECT_EQ(Await(teams.JoinTeam("t2")).ErrorMessage(), "Already in a team");

    // From here on the read that was asked for never ends, and the direct one decides.
    Get<MyTeam>().Team.reset();
    EXPECT_EQ(Await(teams.JoinTeam("t1")).ErrorMessage(), "Cannot sync user team with server!");

    SetTeam("b0 me2");
    Get<ScriptedSync>().OnRead = [&] { SetTeam("c0 me2", "t2"); };
    Server.Answer("/call/teams_change", Server.Fault());
    EXPECT_EQ(Await(teams.ChangeTeam("t2")).ErrorMessage(), "full");
    EXPECT_EQ(Members(), "b0 me2");
    Server.Answer("/call/teams_change", Server.Payload(""));
    EXPECT_EQ(Await(teams.ChangeTeam("t2")).Result.Id, "t2");
    EXPECT_EQ(HeardWithoutNotices().back(), R"(POST /call/teams_change {"payload":"t2"})");
}

TEST_F(SocialClientTests, WhoHasNoTeamAnyMoreIsToldSoAndNotThatThereIsNoConnection)
{
    auto& teams = Get<ITeamsApi>();
    for (const auto& change : {&ITeamsApi::Promote, &ITeamsApi::Demote, &ITeamsApi::Kick})
        EXPECT_EQ(Await((teams.*change)({})).Exception->FaultKey(), "FaultNoTeam");
    EXPECT_TRUE(Await(teams.ChangeTeam("t2")).IsFault());
}

TEST_F(SocialClientTests, TheChannelKeepsTheMembersCurrent)
{
    using Code = GroupMessageType;
    struct Case
    {
        Code Kind;
        const char *Sender, *Members, *Published, *Team = "t1";
    };
    const Case cases[] = {
        {Code::UserJoined, "c", "me0 b3 c2", "T"},
        {Code::UserJoined, "c", "me0 b3 c2", "T"},
        {Code::UserJoinRequestAccept, "b", "me0 b2 c2", "T"},
        {Code::UserPromoted, "b", "me0 b1 c2", "T"},
        {Code::UserPromoted, "me", "me0 b1 c2", "T"},
        {Code::UserDemoted, "b", "me0 b2 c2", "T"},
        {Code::UserPromoted, "stranger", "me0 b2 c2", ""},
        {Code::ChatMessage, "b", "me0 b2 c2", ""},
        {Code::UserKicked, "b", "me0 c2", "ET"},
        {Code::UserLeft, "me", "me0 c2", "", "former"},
        {Code::UserLeft, "me", "no team", "ET", ""},
        {Code::UserJoined, "d", "no team", ""},
    };
    SetTeam("me0 b3");
    Get<ExchangesInbox>().Items.resize(2);
    Get<ExchangesInbox>().Items[0].RequesterId = "b";
    size_t passedOn = 0;
    Get<ITeamManager>().TeamMessageSubscriber.Subscribe({}, [&](const TeamMessage&) { ++passedOn; });
    for (const Case& one : cases)
    {
        Published.clear();
        PushMessage(one.Kind, one.Sender, one.Team);
        EXPECT_EQ(Members(), one.Members);
        EXPECT_EQ(Published, one.Published) << one.Members;
    }
    EXPECT_EQ(passedOn, std::size(cases) - 1) << "the former team concerns nobody any more";
    EXPECT_EQ(Get<ExchangesInbox>().Items.size(), 1u);
}

TEST_F(SocialClientTests, AKickIsToldToTheMemberAndNotificationsBecomeEvents)
{
    SetTeam("me0 b2 b2");
    EXPECT_TRUE(Await(Get<ITeamsApi>().Kick(Get<MyTeam>().Team->Members[1])).IsSuccessful());
    Step(10);
    EXPECT_EQ(Members() + Published, "me0Te");
    const Json notice = Json::Parse(Json::Parse(Server.Requests.back().Body)["payload"].AsText());
    EXPECT_EQ(notice["ReceiverId"].AsText() + notice["SenderId"].AsText() + notice["Subject"].AsText(), "bmeKick");
    EXPECT_EQ(notice["Code"].AsWhole(), 11);

    auto& manager = Get<ITeamManager>();
    Published.clear();
    manager.JoinRequestReceived.Subscribe({}, [&](auto&) { Published += "asked "; });
    manager.JoinRequestAccepted.Subscribe({}, [&](auto&) { Published += " accepted"; });
    manager.UserKicked.Subscribe({}, [&](auto&) { Published += " kicked"; });
    for (int code : {-5, 13, 11}) PushNotification(ServerNotificationCode(code));
    EXPECT_EQ(Published, "asked t accepted kicked");

    CancelSource panel;
    Completion<> posted({});
    manager.OnTeamUserKickedFunc.Register(panel.Token(), [&](auto) { return posted.Wait(); });
    EXPECT_TRUE(manager.SendTeamUserKickedMessage("Bahar").IsPending());
    panel.Cancel();
    EXPECT_FALSE(manager.SendTeamUserKickedMessage("Bahar").IsPending());
}

TEST_F(SocialClientTests, ChatJoinsTheChannelOfTheCurrentTeamWhenItHasTo)
{
    auto& chat = Get<ChatApi>();
    EXPECT_EQ(Await(chat.JoinTeamChat()).ErrorMessage(), "User hasn't any team to join in chat");
    SetTeam("me0");
    EXPECT_EQ(Await(chat.SendMessage({})).Result, "m1");
    Await(chat.UpdateMessage("m1", {}));
    SetTeam("me0", "t2");
    Await(chat.DeleteMessage("m1"));
    Server.Inbox->Close("lost");
    Await(chat.SendMessage({}));
    Await(chat.LeaveTeamChat());
    Await(chat.LeaveTeamChat());
    EXPECT_EQ(Server.Heard,
        (Texts{"socket join t1", "socket write t1", "socket update t1", "socket leave t1", "socket join t2",
            "socket remove t2", "socket join t2", "socket write t2", "socket leave t2"}));
}

TEST_F(SocialClientTests, TheHistoryIsPagedUntilHalfOfWhatWasAskedForIsChat)
{
    auto& chat = Get<IChatApi>();
    auto load = [&] {
        const TeamMessageList list = Await(chat.LoadChatHistory(10));
        return Format("{0} from {1}{2}", list.realMessageCount, list.messages.empty() ? "" : list.messages[0].MessageId,
            list.existMoreMessages ? ", more" : "");
    };
    SetTeam("me0");
    SetHistory("cceeeeeeee"
               "cceeeeeeee"
               "cceeeeeeee"
               "cccccceeee"
               "ceeeeeeeee");
    EXPECT_EQ(load(), "6 from 0, more");
    EXPECT_EQ(load(), "6 from 30, more");
    EXPECT_EQ(load(), "1 from 40");  // a full last page does not begin again with the newest

    SetHistory(std::string(100'000, 'e'));
    EXPECT_EQ(load(), "0 from , more");
    Server.Answer("/channels/t1/messages", std::nullopt);
    EXPECT_EQ(load(), "0 from , more");
}

TEST_F(SocialClientTests, UnseenMessagesEndAtTheLastViewOrThePlayersOwn)
{
    using namespace std::chrono_literals;
    auto& chat = Get<IChatApi>();
    const LocalTime now = Get<Clock>().Local();
    EXPECT_EQ(chat.GetLastViewedMessageTime(), now);
    chat.UpdateLastViewedMessageData(now - 12min + 500ms);
    EXPECT_EQ(Get<PlayerPrefsPro>().GetString("LastViewedMessageDateme"), "05/01/2024 03:18:00");

    SetTeam("me0");
    for (auto [history, unseen] : {std::pair{"cccecccccccccccccccccccc", 11}, {"ccmc", 2}, {"mc", 0}})
    {
        SetHistory(history);
        chat.ClearHistoryCursor();
        EXPECT_EQ(Await(chat.LoadOfflineMessages(chat.GetLastViewedMessageTime())).realMessageCount, unseen) << history;
    }
}

TEST_F(SocialClientTests, AChangedProfileShowsInTheTeamToo)
{
    ChangeProfileDTO change;
    change.DisplayName = "Roya";
    change.SetAvatar({"", AvatarType::Image, "Avatar3", "", Style::Normal, 0});
    Await(Get<IUsersApi>().ChangeProfile(change));
    SetTeam("b0 me2");
    Await(Get<IUsersApi>().ChangeProfile(change));
    EXPECT_EQ(Published, "UUT");
    const TeamMember& member = Get<MyTeam>().Team->Members[1];
    EXPECT_EQ(member.DisplayName + member.Avatar().Avatar, "RoyaAvatar3");

    Server.Heard.clear();
    EXPECT_EQ(Await(Get<IUsersApi>().GetProfileByUsername("Me")).Result.DisplayName, "Roya");
    EXPECT_EQ(Server.Heard, Texts{});
}

TEST_F(SocialClientTests, AReadThatBeganBeforeTheProfileWasChangedDoesNotTakeTheChangeBack)
{
    const ServerReads::LoadingState read(Get<MyProfile>());
    EXPECT_FALSE(read.IsOvertaken());
    Await(Get<IUsersApi>().ChangeProfile({}));
    EXPECT_TRUE(read.IsOvertaken());
}

TEST_F(SocialClientTests, AFriendRequestIsEnteredAndItsNotificationDeleted)
{
    Server.Answer("/call/friends_get_one", Server.Fault());
    PushNotification(ServerNotificationCode::FriendRequestReceived);
    EXPECT_EQ(Published, "");

    Server.Answer("/call/friends_get_one", Server.Payload(R"({"State": 2, "UserHeader": {"Id": "b"}})"));
    PushNotification(ServerNotificationCode::FriendRequestReceived);
    EXPECT_EQ(Get<FriendList>().GetAllWithState(FriendStateType::RequestReceived)->size(), 1u);
    EXPECT_EQ(Server.Heard.back(), "DELETE /notifications?ids=n1");

    Await(Get<IFriendAPI>().AddFriendByUsername("a&ids=c"));
    EXPECT_EQ(Server.Heard.back(), "POST /friends?names=a%26ids%3Dc");
    EXPECT_EQ(Published, "Ff");
}

TEST_F(SocialClientTests, ASocialLoginLinksTheAccount)
{
    struct Login : ISocialLogin
    {
        bool IsReady = false, Accepts = false;
        int Activations = 0;
        bool IsInitialized() const override { return IsReady; }
        void Initialize(std::function<void()> done) override { IsReady = true, done(); }
        void ActivateApp() override { ++Activations; }
        void LogIn(Texts, std::function<void(const std::string&)> done) override { done("declined"); }
        bool IsLoggedIn() const override { return Accepts; }
        std::string AccessToken() const override { return "access"; }
    } login;
    OwnedScope scope = Scope::Open(*Project, [&](Scope& inner) {
        inner.Provide<ISocialLogin>(login);
        inner.Add<FacebookManager>();
    });
    Step(5);
    Get<Topic<AppResumed>>().Publish();
    EXPECT_EQ(login.Activations, 2);

    scope->Get<FacebookManager>().Login();
    EXPECT_TRUE(WasLogged("LoginError: declined"));
    login.Accepts = true;
    scope->Get<FacebookManager>().Login();
    Step(10);
    EXPECT_EQ(Server.Heard, Texts{R"(POST /call/facebook_link {"payload":"access"})"});
}

TEST_F(SocialClientTests, AnAbsentPageIsNotAnEmptyOne)
{
    Server.Answer("*", Server.Payload(R"({"TeamRecords": {"Records": []}, "UserRecords": {}, "TeamData": null})"));
    const TeamsTournamentDTO answer = Await(Get<ITournamentApi>().GetTeamsTournament()).Result;
    EXPECT_TRUE(answer.TeamRecords.value().Records);
    EXPECT_FALSE(answer.UserRecords.value().Records);
    EXPECT_FALSE(answer.TeamData);
}

// Mostly for the sanitizers. A longer run: --gtest_repeat=1000 --gtest_shuffle.
TEST_F(SocialClientTests, DamagedAnswersAndFramesNeverCrashOrHang)
{
    const Texts whole = {
        R"({"Id":"t1","Metadata":{"Activity":1},"Members":[{"Id":"me","Role":0,"Avatar":"{\"a\":1}"},{"Id":"b","Role":2}]})",
        R"({"Records":{"Records":[{"UserData":{"Id":"b"},"Rank":1}]},"ChestsState":[true],"Profile":{"Id":"b"}})",
        R"({"Groups":[{"Id":"t","Metadata":"{\"a\":1}"}],"Messages":[{"Code":0,"Content":"c","CreateTime":"2024"}]})",
        R"({"IsFault":true,"FaultKey":"k","code":16,"Token":"7b7d.x"})",
        R"({"Number":0,"Message":{"Code":7,"SenderId":"b"}})",
        R"({"Number":0,"Notification":{"Id":"n","Code":-2,"SenderId":"b"}})",
    };
    const Texts splinters = {
        "null", "[", "}", "\"", "-", "3", "9999999999", "1e999", "[]", "{}", "\xff", "\\u0000", ""};
    std::mt19937 random(unsigned(testing::UnitTest::GetInstance()->random_seed()) * GTEST_FLAG_GET(shuffle));
    auto damaged = [&] {
        std::string text = whole[random() % whole.size()];
        for (size_t left = random() % 3; left > 0; --left)
            text.replace(random() % text.size(), random() % 4, splinters[random() % splinters.size()]);
        return text;
    };
    Server.Scripts["*"] = [&](const WebRequest&) {
        return random() % 2 ? Server.Payload(damaged()) : WebAnswer::Of(random() % 3 ? 200 : 401, damaged());
    };

    std::vector<Operation> operations = Operations();
    operations.push_back(
        {"LoadOfflineMessages", true, [&] { return Await(Get<IChatApi>().LoadOfflineMessages({})), Response(); }});
    for (int round = 0; round < 500; ++round)
    {
        if (!Get<MyTeam>().HasTeam()) SetTeam("me0 b2");
        Server.Inbox->Push(damaged());
        try
        {
            operations[random() % operations.size()].Run();
        }
        catch (const std::runtime_error&)  // a task that hangs is a logic_error
        {}
    }
    Server.Scripts.clear();
}
