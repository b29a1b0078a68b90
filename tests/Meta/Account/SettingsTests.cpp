#include "App/TourPlayer.h"
#include "Common/Level/CurrentLevel.h"
#include "Engine/Services/AppEvents.h"
#include "Engine/Services/Topic.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include "Meta/Account/AccountAddresses.h"

// The rows that only some builds and deployments show. The others are in the tour "settings".
struct OptionalSettings : testing::Test
{
    TourPlayer Player{"--wallet Level=7,Heart=4"};
};

TEST_F(OptionalSettings, ADeveloperGetsCoinsHeartsAndATestLevel)
{
    Player.Get<DevelopmentBuild>().Value = true;
    Player.Does(R"(press Wallet/Settings
        scroll-to FreeCoins
        mark
        press FreeCoins
        repeat 2 press FreeHeart
        text @LivesIsFull
        wallet Coin+1000 Heart=5
        scroll-to SettingsPage/StartOver
        press SettingsPage/StartOver
        picture test-level
        press SettingsDialog/TestLevel
        gone SettingsPage
        wait PlayDialog)");
    EXPECT_TRUE(Player.Get<CurrentLevel>().TestMode);
    Player.Does("press PlayDialog/Play\n board");
    EXPECT_FALSE(Player.Get<CurrentLevel>().TestMode);
}

TEST_F(OptionalSettings, TheOperatorsPagesOpenOnceTheyAreNamed)
{
    std::vector<std::string> opened;
    const CancelSource listening;
    Player.Get<Topic<PageRequested>>().Subscribe(
        listening.Token(), [&](const PageRequested& page) { opened.push_back(page.Address); });
    Player.Get<AccountAddresses>().PrivacySite = "https://operator";
    Player.Get<AccountAddresses>().FollowPage = "https://operator/photos";
    Player.Does(R"(press Wallet/Settings
        scroll-to SettingsPage/Privacy
        press SettingsPage/Privacy
        picture policy
        press PrivacyDialog/Policy
        back
        scroll-to SettingsPage/Follow
        press SettingsPage/Follow
        picture follow
        mark
        press InstagramDialog/Content/Follow
        gone SettingsPage
        wallet Coin+100 FollowInsta=1
        home
        press Wallet/Settings
        absent SettingsPage/Follow)");
    EXPECT_EQ(opened, (std::vector<std::string>{"https://operator/privacy-policy", "https://operator/photos"}));
}
