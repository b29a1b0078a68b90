#include "Common/Controls/PopUp.h"
#include "Common/Menu/MenuWorld.h"
#include "Common/Network/ConnectFailDialog.h"
#include "Engine/Interface/Image.h"
#include "Engine/Interface/InputField.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Web/Web.h"
#include "Framework/Users/MyProfile.h"
#include "Meta/Widgets/Avatars/AvatarList.h"
#include "Meta/Widgets/Avatars/AvatarPanel.h"
#include "Meta/Widgets/Avatars/ImageDownloader.h"
#include "Meta/Widgets/Avatars/TeamLogoSprites.h"
#include "Meta/Widgets/ButtonedEnumeration.h"
#include "Meta/Widgets/HoldButton.h"
#include "Meta/Widgets/LoadPanel.h"
#include "Meta/Widgets/PlayerRow.h"
#include "Meta/Widgets/SocialDialogs.h"
#include "Meta/Widgets/ViewTeamPanel.h"
#include "Meta/Widgets/Widgets.h"

#include <fstream>

using namespace std::chrono_literals;

struct PhotoServer : IWebTransport
{
    int Requests = 0, Status = 200;
    Bytes Photo;

    void Send(const WebRequest&, std::shared_ptr<PendingAnswer> pending) override
    {
        ++Requests;
        WebAnswer answer;
        answer.Status = Status;
        answer.Text = Photo;
        pending->Set(answer);
    }
    std::unique_ptr<ISocketPeer> Connect(const WebRequest&, std::shared_ptr<SocketInbox>) override { return nullptr; }
};

struct Widgets : MenuWorld
{
    static constexpr char PhotoAddress[] = "http://localhost:9/face";
    static inline PhotoServer Photos;  // outlives the game that it is routed into

    void SetUp() override
    {
        MenuWorld::SetUp();
        WidgetsFeature.AddToMenu(*Menu, *Dialogs);
        Photos = {};
        Photos.Photo = Get<Assets>().Read("pages/welcome", ".jpg");
        Get<Web>().Route("localhost:9", Photos);
    }

    template <class T> static T ValueOf(const Task<T>& task) { return task.operator co_await().await_resume(); }

    bool LoadPhoto(const std::string& userId, const std::string& address = PhotoAddress)
    {
        const Task<PictureRef> loading = Get<ImageDownloader>().LoadImage(address, userId);
        Wait(loading);
        return bool(ValueOf(loading));
    }
    size_t CachedPhotos() { return Get<Files>().List(Get<ImageDownloader>().SavePath()).size(); }
};

TEST_F(Widgets, APhotoIsKeptForAMonthForEachPlayerAndAddress)
{
    EXPECT_TRUE(LoadPhoto("roya"));
    PassTime(30 * 24h);  // May has 31 days
    EXPECT_TRUE(LoadPhoto("roya"));
    EXPECT_EQ(Photos.Requests, 1);

    PassTime(2 * 24h);
    EXPECT_TRUE(LoadPhoto("roya"));
    EXPECT_TRUE(LoadPhoto("roya", std::string(PhotoAddress) + "2"));
    EXPECT_TRUE(LoadPhoto("../../arman"));
    EXPECT_EQ(Photos.Requests, 4);
    EXPECT_EQ(CachedPhotos(), 3u);
}

TEST_F(Widgets, APhotoThatFailsOrDoesNotDecodeIsNotKept)
{
    Photos.Status = 404;
    EXPECT_FALSE(LoadPhoto("roya"));
    Photos.Status = 200;
    Photos.Photo = "<html>";
    EXPECT_FALSE(LoadPhoto("roya"));
    EXPECT_EQ(CachedPhotos(), 0u);
    EXPECT_EQ(Errors(), "");
}

TEST_F(Widgets, AFullCacheDropsThePhotosLeastRecentlyShown)
{
    Get<Clock>().Set(Clock().Utc() - 1h);  // the numbered files carry the machine's own time
    LoadPhoto("shown");
    LoadPhoto("forgotten");
    for (int i = 0; i < 997; ++i) std::ofstream(Get<ImageDownloader>().GetFilePath(std::to_string(i)));
    LoadPhoto("last");
    EXPECT_EQ(CachedPhotos(), 1000u);

    const Path shown = Get<Files>().List(Get<ImageDownloader>().SavePath()).back().Place;
    PassTime(2h);
    LoadPhoto("shown");
    LoadPhoto("new");
    EXPECT_EQ(CachedPhotos(), 901u);
    EXPECT_TRUE(std::filesystem::exists(shown));
    EXPECT_EQ(Photos.Requests, 4);
}

TEST_F(Widgets, UnknownIdsGetTheDefaultPictures)
{
    const auto& logos = Get<TeamLogoSprites>();
    EXPECT_EQ(logos["Logo2"], logos.Logos[1].Logo);
    EXPECT_EQ(logos["logo2"], logos.DefaultLogo);
    EXPECT_EQ(Get<AvatarList>().GetBadge(""), Get<AvatarList>().DefaultBadge);
    EXPECT_EQ(ValueOf(Get<AvatarList>().GetAvatar({})), Get<AvatarList>().DefaultAvatar);
    // Only what the server has marked as a picture of its own is fetched.
    EXPECT_EQ(ValueOf(Get<AvatarList>().GetAvatar({"mina", AvatarType(9), PhotoAddress, ""})),
        Get<AvatarList>().DefaultAvatar);
}

TEST_F(Widgets, ARecycledAvatarKeepsItsNewestPlayerAndShinesUntilTheHour)
{
    PassTime(std::chrono::seconds(3600 - Now() % 3600));
    SceneObject& panel = Copy("avatars/panel");
    const AvatarData shiny{"mina", AvatarType::Image, "Avatar3", "", Style::Shiny, int(Now() / 3600)};
    panel.Get<AvatarPanel>().SetPanel({"roya", AvatarType::URL, PhotoAddress, ""});
    panel.Get<AvatarPanel>().SetPanel(shiny);
    Step(5);
    EXPECT_EQ(panel.Child("Picture/Figure")->Get<Image>().Shown, Get<AvatarList>().Avatars[2].Avatar.Figure);
    EXPECT_TRUE(panel.Child("GoldenBorder")->IsActive());

    PassTime(1s);
    panel.Get<AvatarPanel>().SetPanel(shiny);
    EXPECT_FALSE(panel.Child("GoldenBorder")->IsActive());
}

TEST_F(Widgets, ARowShowsMedalsOwnCardAndNoTeam)
{
    SceneObject& row = Copy("widgets/player-row");
    UserHeader other;
    other.Id = other.Username = "roya";
    other.Metadata.insert_or_assign("TeamName", Json::Parse("7"));
    const UserHeader me = *Get<MyProfile>().Profile();
    const std::tuple<UserHeader, int, bool, const char*> cases[] = {{other, 2, true, "kit/card-silver"},
        {other, 2, false, "kit/card"}, {other, 4, true, "kit/card"}, {me, 1, true, "kit/card-mine"}};

    for (const auto& [player, rank, mayHaveMedal, card] : cases)
    {
        row.Get<PlayerRow>().SetPlayer(player, rank, mayHaveMedal);
        EXPECT_EQ(row.Get<Image>().Shown->Address, card);
        EXPECT_EQ(row.Child("Medal")->IsActive(), mayHaveMedal && rank <= 3);
        EXPECT_EQ(TextOf(row, "Note"), "No team");
    }
}

TEST_F(Widgets, AHeldPickerRepeatsFasterAndFaster)
{
    SceneObject& object = Copy("widgets/picker");
    auto& picker = object.Get<ButtonedEnumeration>();
    auto hold = [&](const char* button, int frames) {
        object.Child(button)->Get<HoldButton>().OnHold.Publish(true);
        Step(frames);
        object.Child(button)->Get<HoldButton>().OnHold.Publish(false);
        object.Child(button)->Get<Button>().Submit();
    };
    picker.SetMaxValue(100);
    EXPECT_FALSE(object.Child("Less")->Get<Button>().Interactable);

    hold("More", 180);
    EXPECT_EQ(picker.CurrentValue(), 1);
    picker.HoldToEnumerate = true;
    hold("More", 180);
    EXPECT_EQ(picker.CurrentValue(), 1 + 16 + 1);
    hold("Less", 600);
    EXPECT_EQ(picker.CurrentValue(), 0);

    picker.AddText("NoTeamTitle");
    EXPECT_EQ(TextOf(object, "Field/Value"), "No team");
}

TEST_F(Widgets, TheRowPopUpFlipsTogglesAndClosesWithItsList)
{
    auto& list = Make(R"({"components": [{"type": "Rectangle"}, {"type": "ScrollView", "Content": "Rows"}],
        "children": [{"name": "Rows", "components": [{"type": "Rectangle", "SizeDelta": [900, 4000]}]}]})")
                     .Get<ScrollView>();
    auto& high = Copy("kit/card").Get<Rectangle>();
    auto& low = Copy("kit/card").Get<Rectangle>();
    low.SetAnchoredPosition({0, -600});
    SceneObject& popUp = Copy("widgets/row-pop-up");
    auto& panel = ViewTeamPanel::Around(low.Owner());
    panel.SetScrollRect(list);
    std::string viewed;

    panel.ShowPanel(
        high, [&] { viewed += "high"; }, false);
    EXPECT_EQ(popUp.Child("Panel")->LocalScale().Y, 1);
    panel.ShowPanel(
        low, [&] { viewed += "low"; }, true);
    EXPECT_EQ(popUp.Child("Panel")->LocalScale().Y, -1);
    Click(popUp, "Panel/Bubble/View");
    EXPECT_EQ(viewed, "low");

    for (const bool isShown : {true, false, true})
    {
        panel.ShowPanel(low, {}, true);
        EXPECT_EQ(IsPopUpOpen(popUp), isShown);
    }
    for (const auto& [scroll, isShown] : {std::pair{0.0005f, true}, {0.002f, false}})
    {
        list.SetNormalisedPosition(list.NormalisedPosition() + Vector2{0, scroll});
        Step();
        EXPECT_EQ(IsPopUpOpen(popUp), isShown);
    }
}

TEST_F(Widgets, OnlyTheNewestLoadChangesThePanels)
{
    SceneObject& panel = Copy("widgets/load-panel");
    std::deque<Completion<bool>> loads;
    auto shown = [&] {
        for (const SceneObject* state : panel.Children())
            if (state->IsActive()) return state->Name;
        return std::string();
    };

    panel.Get<LoadPanel>().Load([&](CancelToken) { return loads.emplace_back(CancelToken()).Wait(); }).Forget();
    panel.Get<LoadPanel>().Reload().Forget();
    loads[0].Set(true);
    EXPECT_EQ(shown(), "Loading");
    loads[1].Set(false);
    EXPECT_EQ(shown(), "Offline");
    Click(panel, "Offline/Retry");
    loads[2].Set(true);
    panel.Get<LoadPanel>().Reload().Forget();
    EXPECT_EQ(shown(), "");
}

TEST_F(Widgets, ANameThatIsNeededCannotBeSkippedUntilTheServerFails)
{
    Get<Web>().IsUnplugged = true;
    Get<MyProfile>().Profile()->DisplayName = "";
    int actions = 0;
    Wait(Menu->Get<SocialDialogs>().WithName([&] { ++actions; }));
    const Ref<ChangeNameDialog> dialog = Find<ChangeNameDialog>();
    auto save = [&](const char* name) {
        dialog->Owner().FindInChildren<InputField>()->Set(name);
        Click(dialog->Owner(), "Window/Content/Save");
        Step(30);
    };

    save("   ");
    ASSERT_TRUE(dialog);
    EXPECT_FALSE(dialog->Options().CloseButton->IsUsable());

    save(" Roya ");
    ASSERT_TRUE(StepUntil([&] { return Find<ConnectFailDialog>(); }));
    for (Button* button : Find<ConnectFailDialog>()->Owner().AllInChildren<Button>())
        if (button->IsActive() && button->Owner().Name == "Cancel") button->Click();
    EXPECT_TRUE(StepUntil([&] { return dialog->Options().CloseButton->IsUsable(); }));
    EXPECT_EQ(actions, 0);
}

TEST_F(Widgets, ASavedNameGoesOnWithTheActionOnceAndIsNotAskedForAgain)
{
    Get<MyProfile>().Profile()->DisplayName = "";
    int actions = 0;
    Wait(Menu->Get<SocialDialogs>().WithName([&] { ++actions; }));
    const Ref<ChangeNameDialog> dialog = Find<ChangeNameDialog>();
    dialog->Owner().FindInChildren<InputField>()->Set(" Roya ");
    EXPECT_TRUE(StepUntil([&] {
        if (dialog) Click(dialog->Owner(), "Window/Content/Save");  // an impatient finger
        return !dialog;
    }));
    EXPECT_EQ(actions, 1);
    EXPECT_EQ(Get<MyProfile>().Profile()->DisplayName, "Roya");

    Wait(Menu->Get<SocialDialogs>().WithName([&] { ++actions; }));
    EXPECT_EQ(actions, 2);
    EXPECT_EQ(Errors(), "");
}
