#include "App/RemoteServer.h"
#include "App/TourPlayer.h"
#include "Engine/Data/Assets.h"
#include "Framework/Users/MyProfile.h"

struct Strangers : testing::Test
{
    TemporaryFolder Folder;
    Files ServerFiles{Folder.Path(), "assets"};
    const Assets Authored{ServerFiles};
    RemoteServer Remote{Authored, Server::ServerSettings::Read(Authored), 0};
    TourPlayer Anna{Options()}, Ben{Options()};

    std::string Options() { return Format("--server 127.0.0.1:{0} --wallet Level=21,Coin=100", Remote.Http.Port()); }
    static std::string Finds(TourPlayer& other)
    {
        return "press Tab_Ranks\n press FriendListHandler/AddFriends\n type AddFriendsDialog/Name " +
               other.Get<MyProfile>().Profile()->Username + "\n enter\n wait AddFriendsDialog/Found/Add\n";
    }
};

TEST_F(Strangers, WhoAskEachOtherBecomeFriends)
{
    Anna.Does(Finds(Ben));
    Ben.Does(Finds(Anna));
    Anna.Does("press AddFriendsDialog/Found/Add\n wait AddFriendsDialog/Found/Requested");
    Ben.Does("press AddFriendsDialog/Found/Add\n wait AddFriendsDialog/Found/Added\n back\n"
             "count FriendsLeaderboard/LeaderboardPageItem 2");
    Anna.Does("wait AddFriendsDialog/Found/Added\n back\n count FriendsLeaderboard/LeaderboardPageItem 2");

    // Either sees at once when the other ends it, or takes a request back.
    const std::string anna = Anna.Get<MyProfile>().Profile()->Username, ben = Ben.Get<MyProfile>().Profile()->Username;
    Anna.Does("press FriendsLeaderboard/LeaderboardPageItem[" + ben + "]\n" + R"(press FriendsLeaderboard/RowPopUp/View
        press ProfileDialog/RemoveFriend
        gone ProfileDialog/RemoveFriend
        back
        absent FriendsLeaderboard/LeaderboardPageItem
        press FriendListHandler/AddFriends
        type AddFriendsDialog/Name )" +
              ben + R"(
        enter
        press AddFriendsDialog/Found/Add
        wait AddFriendsDialog/Found/Requested
        back
        press ShowRequests
        count SentFriendRequestItem 1)");
    Ben.Does("press ShowRequests\n count PendingFriendItem 1");
    Anna.Does("press SentFriendRequestItem/Cancel\n gone SentFriendRequestItem");
    Ben.Does("gone PendingFriendItem\n press ShowRanking\n absent FriendsLeaderboard/LeaderboardPageItem");
}

TEST_F(Strangers, ARequestShowsOnceTheNetworkIsBack)
{
    Ben.Does("network off");
    Anna.Does(Finds(Ben) + "press AddFriendsDialog/Found/Add\n wait AddFriendsDialog/Found/Requested");
    Ben.Does("network on\n wait Tab_Ranks/RequestMarker/Badge 30");
}
