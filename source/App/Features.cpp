#include "App/Features.h"
#include "Common/Ads/Ads.h"
#include "Common/Analytics/Analytics.h"
#include "Common/Menu/Menu.h"
#include "Common/Progress/Progress.h"
#include "Common/Push/Push.h"
#include "Common/Shop/Shop.h"
#include "Common/Tutorial/Tutorial.h"
#include "Gameplay/Merge/MergeBoard.h"
#include "Gameplay/UI/Gameplay.h"
#include "Meta/Account/Account.h"
#include "Meta/Areas/Areas.h"
#include "Meta/Boot/Boot.h"
#include "Meta/Chest/Chest.h"
#include "Meta/Daily/Daily.h"
#include "Meta/Friends/Friends.h"
#include "Meta/Home/Home.h"
#include "Meta/Leaderboard/Leaderboard.h"
#include "Meta/Madness/Madness.h"
#include "Meta/Merge/Merge.h"
#include "Meta/Pass/Pass.h"
#include "Meta/Play/Play.h"
#include "Meta/Profile/Profile.h"
#include "Meta/Rewards/Rewards.h"
#include "Meta/Teams/Teams.h"
#include "Meta/Tournament/Tournament.h"
#include "Meta/Tutorial/MenuTutorials.h"
#include "Meta/Widgets/Widgets.h"
#include "MiniGames/Arcade/Arcade.h"
#include "MiniGames/Bakery/Bakery.h"
#include "MiniGames/Feeder/Feeder.h"
#include "MiniGames/Flappy/Flappy.h"
#include "MiniGames/FruitKnife/FruitKnife.h"
#include "MiniGames/JumpUp/JumpUp.h"
#include "MiniGames/JumpUpDirection/JumpUpDirection.h"
#include "MiniGames/PatternRepeater/PatternRepeater.h"
#include "MiniGames/RatCatcher/RatCatcher.h"
#include "MiniGames/SaveBird/SaveBird.h"
#include "MiniGames/SelectThree/SelectThreeFeature.h"
#include "MiniGames/TargetSelector/TargetSelector.h"
#include "MiniGames/WitchYouSaw/WitchYouSawFeature.h"

std::span<const Feature> Features()
{
    static const Feature features[] = {
        MenuFeature,
        ProgressFeature,
        PushFeature,
        AnalyticsFeature,
        AdsFeature,
        TutorialFeature,
        ShopFeature,
        GameplayFeature,
        MergeBoardFeature,
        ArcadeFeature,
        FlappyFeature,
        FruitKnifeFeature,
        JumpUpFeature,
        JumpUpDirectionFeature,
        RatCatcherFeature,
        SaveBirdFeature,
        BakeryFeature,
        FeederFeature,
        PatternRepeaterFeature,
        SelectThreeFeature,
        WitchYouSawFeature,
        TargetSelectorFeature,
        BootFeature,
        WidgetsFeature,
        RewardsFeature,
        PlayFeature,
        ChestFeature,
        DailyFeature,
        PassFeature,
        MadnessFeature,
        AreasFeature,
        AccountFeature,
        ProfileFeature,
        MenuTutorialsFeature,
        MergeFeature,
        LeaderboardFeature,
        FriendsFeature,
        TeamsFeature,
        TournamentFeature,
        HomeFeature,
    };
    return features;
}
