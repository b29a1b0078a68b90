#include "Engine/Base/Log.h"
#include "Engine/Data/Assets.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Data/TemporaryFolder.h"
#include <gtest/gtest.h>

namespace
{
class DataFolder : public testing::Test
{
protected:
    TemporaryFolder Temporary;
    Path Folder = Temporary.Path();
    Files Store{Folder / "data", Folder / "assets"};
    LogWatch Heard;

    template <class Call> std::string FaultOf(Call call)
    {
        try
        {
            call();
        }
        catch (const std::exception& error)
        {
            return error.what();
        }
        return "none";
    }
};

struct Shade
{
    std::string Name;
    static inline int Alive = 0;
    void Loaded() const { ++Alive; }
    void Unloaded() const { --Alive; }
    void Fields(FieldList& f) { f("Name", Name); }
};

struct Board
{
    std::shared_ptr<const Shade> Back;
    std::vector<std::shared_ptr<const Shade>> Others;
    std::shared_ptr<const Board> Next;
    void Fields(FieldList& f) { f("Back", Back)("Others", Others)("Next", Next); }
};
}  // namespace

TEST_F(DataFolder, PreferencesKeepTheirKindAndSurviveADamagedFile)
{
    {
        Preferences preferences(Store);
        preferences.Set("Name", "سارا");
        preferences.Set("Level", 12);
        preferences.Set("Volume", 1.0f);
        preferences.Save();
        preferences.Set("Lost", 1);
    }
    Preferences again(Store);
    EXPECT_EQ(again.Get<std::string>("Name", ""), "سارا");
    EXPECT_EQ(again.Get("Level", 0), 12);
    EXPECT_EQ(again.Get("Volume", 0.0f), 1.0f);
    EXPECT_EQ(again.Get("Volume", 7), 7);
    EXPECT_EQ(again.Get("Level", 0.5f), 0.5f);
    EXPECT_EQ(again.Get<std::string>("Level", "none"), "none");
    EXPECT_FALSE(again.Has("Lost"));

    Store.Write(Store.Data() / "preferences.json", R"({"Name":"sa)");
    Preferences fresh(Store);
    EXPECT_FALSE(fresh.Has("Name"));
    EXPECT_EQ(Heard.Lines.size(), 1u);
    EXPECT_EQ(Store.Read(Store.Data() / "preferences.json.damaged"), R"({"Name":"sa)");
    fresh.Set("Name", "b");
    fresh.Save();
    EXPECT_EQ(Preferences(Store).Get<std::string>("Name", ""), "b");

    // Those of the save before take the place of a damaged file, and last.
    fresh.Set("Name", "c");
    fresh.Save();
    Store.Write(Store.Data() / "preferences.json", "");
    for (int start = 0; start < 2; ++start)
    {
        Preferences previous(Store);
        EXPECT_EQ(previous.Get<std::string>("Name", ""), "b");
        previous.Save();
    }
}

TEST_F(DataFolder, NamesFromOutsideStayInTheirFolder)
{
    for (std::string_view name : {"", "..", "a/b", "/etc", "a\\b"})
        EXPECT_THROW(Files::In(Folder, name), std::invalid_argument) << name;
    EXPECT_EQ(Files::In(Folder, "..b"), Folder / "..b");
    Assets assets(Store);
    EXPECT_THROW(assets.Load<Shade>("../data/secret"), BadData);
}

TEST_F(DataFolder, AssetsAreReadOnceAndTheirFaultsNameThePlace)
{
    Store.Write(Store.Packaged() / "shades/night.json", R"({"Name":"Night"})");
    Store.Write(Store.Packaged() / "board.json", R"({"Back":"shades/night","Others":["shades/night"],"Next":"end"})");
    Store.Write(Store.Packaged() / "end.json", R"({})");
    Store.Write(Store.Packaged() / "wrong.json", R"({"Others":["shades/day"]})");
    Store.Write(Store.Packaged() / "misspelt.json", R"({"Bakc":"shades/night"})");
    Store.Write(Store.Packaged() / "circle.json", R"({"Next":"circle"})");
    Assets assets(Store);

    auto board = assets.Load<Board>("board");
    EXPECT_EQ(board->Back->Name, "Night");
    EXPECT_EQ(board->Back, board->Others[0]);
    EXPECT_EQ(board, assets.Find<Board>("board"));
    EXPECT_EQ(assets.Find<Board>("nothing"), nullptr);
    EXPECT_EQ(assets.Find<Board>(""), nullptr);
    EXPECT_EQ(assets.In("shades"), std::vector<std::string>{"shades/night"});

    assets.Trim();
    EXPECT_EQ(Shade::Alive, 1);
    board = nullptr;
    assets.Trim();
    EXPECT_EQ(Shade::Alive, 0);

    EXPECT_EQ(FaultOf([&] { assets.Load<Board>("wrong"); }), "wrong.json.Others[0]: there is no asset shades/day.json");
    EXPECT_EQ(FaultOf([&] { assets.Load<Board>("misspelt"); }), "misspelt.json.Bakc: there is no such field");
    EXPECT_EQ(FaultOf([&] { assets.Load<Board>("circle"); }), "circle.json.Next: circle: refers to itself");
}
