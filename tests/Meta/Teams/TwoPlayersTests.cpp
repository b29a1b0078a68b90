#include "App/RemoteServer.h"
#include "Engine/Data/Assets.h"
#include "Meta/Teams/TeamPlayer.h"

// A server on this machine's loopback, for whole games to meet on.
struct TwoPlayers : testing::Test
{
    TemporaryFolder Folder;
    Files ServerFiles{Folder.Path(), "assets"};
    const Assets Authored{ServerFiles};
    RemoteServer Remote{Authored, Server::ServerSettings::Read(Authored), 0};

    std::string Options() { return Format("--server 127.0.0.1:{0} --wallet Level=21,Coin=100", Remote.Http.Port()); }
    static std::string Named(const std::string& name)
    {
        return "type ChangeNameDialog/Field " + name + "\npress ChangeNameDialog/Save\n";
    }
};

TEST_F(TwoPlayers, SeeEachOthersStepsFromFoundingToKick)
{
    TeamPlayer anna(Options()), ben(Options());
    anna.Does("press CreateTab\n type CreatePage/TeamName Duet\n press CreatePage/Type/More\n press Found\n" +
              Named("Anna") + "wait InputBar");

    ben.Does("press SearchTab\n type SearchPage/Field Duet\n enter\n count TeamRow 1\n press TeamRow/View\n"
             "press TeamInfoPage/Join\n" +
             Named("Ben") + "wait TeamInfoPage/Leave\n back\n wait TeamRow/Pending");
    // Turned down, Ben asks again. The chat tells of neither.
    anna.Does(R"(expect TeamBadge/Count 1
        press Head/TeamInfo
        press MemberRow[Ben]
        press Actions/Kick
        gone MemberRow[Ben]
        back)");
    ben.Does(R"(gone TeamRow/Pending
        type SearchPage/Field Duet
        enter
        count TeamRow 1
        press TeamRow/View
        press TeamInfoPage/Join
        wait TeamInfoPage/Leave
        back
        wait TeamRow/Pending)");
    anna.Does(R"(expect TeamBadge/Count 1
        press Head/TeamInfo
        press MemberRow[Ben]
        press Actions/Promote
        expect MemberRow[Ben] @Member
        back)");
    ben.Does(R"(wait InputBar
        count EventRow 1
        type InputBar/Message سلام
        press Send
        set-wallet Heart=0
        press Lives/Request
        wait MyGiftRow)");
    anna.Does(R"(expect TextRow Ben
        mark
        press GiftRow/Help
        wallet Coin+5
        type InputBar/Message Enjoy
        press Send
        pause 1)");
    ben.Does(R"(expect MyGiftRow 1/5
        expect TextRow Enjoy*
        count MyTextRow 1)");

    anna.Does(R"(press Head/TeamInfo
        press MemberRow[Ben]
        press Actions/Promote
        expect MemberRow[Ben] @CoLeader)");
    ben.Does(R"(pause 3
        press Head/TeamInfo
        wait TeamInfoPage/Edit)");

    anna.Does(R"(press MemberRow[Ben]
        press Actions/Kick
        gone MemberRow[Ben]
        back
        gone GiftRow)");
    ben.Does(R"(text @RemovedFromTeam
        gone TeamInfoPage
        wait NoTeam
        press Tab_Home
        set-wallet Heart=5
        press HeartsButton
        expect InventoryPage/GiftRow Anna)");

    // The team is deleted while its page is open.
    ben.Does("back\n press Tab_Team\n type SearchPage/Field Duet\n enter\n count TeamRow 1\n press TeamRow/View\n wait "
             "TeamInfoPage");
    anna.Does("press Head/TeamInfo\n press TeamInfoPage/Leave\n press LeaveTeamDialog/Yes\n gone TeamInfoPage");
    ben.Does("press TeamInfoPage/Join\n text @FaultNoSuchTeam");
}
