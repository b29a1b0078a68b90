#include "Engine/Data/Assets.h"
#include "Engine/Data/TemporaryFolder.h"
#include "Engine/Scene/Template.h"
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>

namespace
{
struct Pointing : Component
{
    Ref<SceneObject> At;
    int Value = 0;
    void Fields(FieldList& f) override { f("At", At)("Value", Value); }
};

TEST(Template, LaysObjectsOverTheirOwnBases)
{
    const TemporaryFolder temporary;
    const Path& folder = temporary.Path();
    std::ofstream(folder / "button.json")
        << R"({"name": "Button", "components": [{"type": "Pointing", "At": "Face", "Value": 1}], "children": [{"name": "Face"}]})";
    std::ofstream(folder / "dialog.json") <<
        R"({"name": "Dialog", "children": [{"name": "Title"}, {"base": "button", "name": "Play", "components": [{"type": "Pointing", "Value": 2}]},
            {"base": "button", "name": "Help", "components": [{"type": "Pointing", "At": "Title"}]}]})";

    FrameLoop loop;
    auto scope = Scope::Open(loop);
    auto& types = scope->Add<ComponentTypes>();
    types.Add<Pointing>();
    auto& files = scope->Add<Files>(folder, folder);
    auto& assets = scope->Add<Assets>(files);
    Template::ReadFrom(assets, types);
    auto& tree = scope->Add<SceneTree>(*scope);

    SceneObject& dialog = assets.Load<Template>("dialog")->Copy(*scope, tree.Root());
    auto& play = dialog.Child("Play")->Get<Pointing>();
    EXPECT_EQ(play.Value, 2);
    EXPECT_EQ(play.At.Get(), dialog.Child("Play/Face")) << "paths of a base begin where it stands";
    EXPECT_EQ(dialog.Child("Help")->Get<Pointing>().At.Get(), dialog.Child("Title")) << "and lead out of it";

    std::ofstream(folder / "page.json") << R"({"name": "Page", "children": [{"base": "buton", "name": "Play"}]})";
    try
    {
        assets.Load<Template>("page");
        ADD_FAILURE();
    }
    catch (const BadData& error)
    {
        EXPECT_STREQ(error.what(), "page.json Play.base: there is no buton");
    }
}
}  // namespace
