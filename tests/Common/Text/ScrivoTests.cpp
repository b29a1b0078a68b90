#include "Common/Links/PrivacyController.h"
#include "Common/Text/Localisers.h"
#include "Common/Text/ShinyScrivo.h"
#include "Common/Text/TextComponents.h"
#include "Engine/Draw/Draw.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Interface/InputField.h"
#include "Engine/Interface/Interface.h"
#include "Engine/Scene/Template.h"
#include "Engine/Services/AppEvents.h"
#include "Framework/Time/OnlineTime.h"
#include <gtest/gtest.h>

namespace
{
constexpr UtcTime ScrivoNow{std::chrono::hours(500)};

// With the game's own assets, shown in English.
struct Texts : testing::Test
{
    FrameLoop Loop;
    Clock DeviceClock;
    OnlineTime Time{DeviceClock};
    OwnedScope Project = Scope::Open(Loop, [this](Scope& scope) {
        auto& assets = scope.Add<Assets>(scope.Add<Files>(std::filesystem::temp_directory_path(), "assets"));
        auto& types = scope.Add<ComponentTypes>();
        AddDrawingComponents(types);
        AddInterfaceComponents(types);
        AddTextComponents(types);
        scope.Add<SceneTree>(scope);
        AddDrawing(scope, "node_modules");
        AddInterface(scope);
        scope.Add<Language>(assets, "en");
        DeviceClock.Set(ScrivoNow);
        scope.Provide<IOnlineTime>(Time);
    });
    SceneObject& Label = Make("Label");

    SceneObject& Make(const std::string& name)
    {
        auto& tree = Project->Get<SceneTree>();
        SceneObject& object = tree.Make(*Project, tree.Root(), name);
        object.Add<Text>();
        return object;
    }
    template <class T> T& Add(SceneObject& object, std::string_view fields)
    {
        auto& component = object.Add<T>();
        FieldList list;
        component.Fields(list);
        Reading reading("test", true, &object);
        list.Read(Json::Parse(fields), reading);
        return component;
    }
};

TEST_F(Texts, HandsTheRendererWhatItCanDraw)
{
    auto& scrivo = Add<Scrivo_MeshText>(Label, R"({"autoAlign": true})");
    auto& text = Label.Get<Text>();
    struct Case
    {
        const char *Assigned, *Value;
        bool RightToLeft;
        Alignment Align;
    };
    for (const Case& c : {
             Case{"Level 12", "Level 12", false, Alignment::Centre},
             {"\u0633\u0644\u0627\u0645 5", "\uFEB3\uFEFC\u0645 \u06F5", true, Alignment::Right},
             {"", "", true, Alignment::Right},                                         // the direction stays
             {"12 \U0001F600 \u0628", "21 \U0001F600 \u0628", true, Alignment::Left},  // drawn from the right
             {"Play", "Play", false, Alignment::Left},
         })
    {
        scrivo.SetText(c.Assigned);
        EXPECT_EQ(text.Value, c.Value);
        EXPECT_EQ(text.RightToLeft, c.RightToLeft) << c.Assigned;
        EXPECT_EQ(text.Align, c.Align) << c.Assigned;
    }
}

TEST_F(Texts, LatinWordsInAPersianTextAreReadOnOnTheNextLine)
{
    auto& scrivo = Add<Scrivo_MeshText>(Label, "{}");
    auto& text = Label.Get<Text>();
    struct Case
    {
        const char *FirstLine, *Whole, *LastLine;  // as it is drawn from the right
    };
    for (auto [first, whole, last] : {Case{"\u0627 three four", "\u0627 three four one two", "owt eno"},
             {"\u0627 (three four", "\u0627 (three four one two)", "owt eno"},
             {"incomprehensi", "\u0627 incomprehensibilities", "seitilib"}})
    {
        text.Box = {};
        scrivo.SetText(first);
        text.Box = {text.Measure().X + 1, 500};
        scrivo.SetText(whole);
        std::string drawn = text.Value.substr(text.LineStarts().back());
        std::erase_if(drawn, [](unsigned char c) { return c > 127; });  // the edges of a phrase
        EXPECT_TRUE(drawn.starts_with(last)) << whole << ": " << drawn;
    }
}

TEST_F(Texts, FollowTheLanguage)
{
    Label.Add<Scrivo_MeshText>();
    auto& text = Label.Get<Text>();
    Label.SetActive(false);
    Add<LocalizeText>(Label, R"({"Key": "KitPlay"})");
    Label.SetActive(true);
    EXPECT_EQ(text.Value, "Play");
    Project->Get<Language>().Select("fa");
    EXPECT_TRUE(text.RightToLeft);
    Project->Get<Language>().Select("en");
    EXPECT_FALSE(text.RightToLeft);
}

TEST_F(Texts, NamesShineUntilTheirHourIsOver)
{
    SceneObject& name = Make("Name");
    for (const char* child : {"Plain", "Shiny"})
    {
        SceneObject& face = Make(child);
        face.SetParent(name);
        face.Add<Scrivo_MeshText>();
    }
    auto& label = Add<ShinyScrivo>(name, R"({"_txtNormal": "Plain", "_txtShiny": "Shiny"})");
    auto shines = [&] { return name.Child("Shiny")->IsActiveSelf() && !name.Child("Plain")->IsActiveSelf(); };
    AvatarData avatar;
    avatar.Style = Style::Shiny;
    avatar.StyleExpireTs = 500;
    ShinyScrivoExtension::SetText(label, "Ali", avatar);
    EXPECT_TRUE(shines());
    DeviceClock.Set(ScrivoNow + std::chrono::seconds(1));
    ShinyScrivoExtension::SetText(label, "Ali", avatar);
    EXPECT_FALSE(shines());
    label.SetText("", true);
    EXPECT_FALSE(shines());
}

TEST_F(Texts, ThePrivacyPageIsOpenedOnlyOnASafeSite)
{
    std::string opened;
    auto& pages = Project->Add<Topic<PageRequested>>();
    pages.Subscribe({}, [&](const PageRequested& page) { opened += page.Address; });
    SceneObject& object = Make("Privacy");
    object.Add<Rectangle>();
    object.Add<Button>();
    auto& privacy = Add<PrivacyController>(object, R"({"_btnPrivacy": ""})");
    Loop.Step(0.02);
    struct Case
    {
        const char *Site, *Opened;
    };
    for (auto [site, page] : {Case{"", ""}, {"operator", ""},
             {"http:"
              "//operator",
                 ""},
             {"https:"
              "//operator/",
                 "https:"
                 "//operator/privacy-policy"}})
    {
        opened.clear();
        privacy.Site = site;
        object.Get<Button>().Click();
        EXPECT_EQ(opened, page);
    }
}

TEST_F(Texts, FieldsShowTypedTextShaped)
{
    const Template field("field",
        Json::Parse(R"({"name": "Field", "components": [{"type": "Text"}, {"type": "Scrivo_MeshText"},
        {"type": "InputField"}, {"type": "ScrivoInputField", "inputField": "", "txtText": ""}]})"),
        Project->Get<ComponentTypes>());
    SceneObject& copy = field.Copy(*Project, Project->Get<SceneTree>().Root());
    copy.Get<InputField>().Set("\u0628\u0628");
    EXPECT_EQ(copy.Get<Text>().Value, "\uFE91\uFE90");
}
}  // namespace
