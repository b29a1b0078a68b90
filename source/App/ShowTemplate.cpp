#include "App/ShowTemplate.h"
#include "Common/Dialogs/Spawnable.h"
#include "Common/Level/CurrentLevel.h"
#include "Common/Level/LevelsData.h"
#include "Common/Scenes/GameParent.h"
#include "Common/Scenes/MainMenuParent.h"
#include "Common/Scenes/VelmoraScenes.h"
#include "Engine/Data/Assets.h"
#include "Engine/Interface/Image.h"
#include "Engine/Scene/Template.h"
#include "Gameplay/Visual/GridView.h"

namespace
{
// A part of the base whose name is misspelt is a new object, and shows nothing.
void ReportUnplacedPictures(const SceneObject& shown)
{
    for (const Image* image : shown.AllInChildren<Image>())
        if (!image->Owner().Find<Rectangle>())
            Log::Error("{0} has a picture but no Rectangle: no base has an object of this name", image->Owner().Name);
}

// A copy fails before any of it runs when its scope lacks a service that it names.
bool TryToCopy(const Template& shown, Scope& scope, SceneObject& place, std::string& whyNot)
{
    try
    {
        ReportUnplacedPictures(shown.Copy(scope, place));
        return true;
    }
    catch (const std::logic_error& error)
    {
        whyNot = error.what();
        return false;
    }
}

// The template with the class of its root left out, which is where a dialog takes what it is opened with.
std::shared_ptr<const Template> WithoutOwnClass(Scope& project, const std::string& address, const Template& whole)
{
    auto& assets = project.Get<Assets>();
    auto& types = project.Get<ComponentTypes>();
    Json json = Template::WithBases(assets.ReadJson(address), assets);
    if (const auto* own = whole.Root().Find<SpawnableComponent>())
        std::erase_if(json["components"].Items(), [name = types.Get(typeid(*own)).Name](const Json& component) {
            const std::string& type = component["type"].AsText();
            return type.substr(0, type.find('#')) == name;
        });
    return std::make_shared<const Template>(address + ".json", json, types, &assets);
}
}  // namespace

Task<> ShowTemplate(Scope& project, std::string address)
{
    const auto shown = project.Get<Assets>().Load<Template>(address);
    auto& tree = project.Get<SceneTree>();
    auto& scenes = project.Get<VelmoraScenes>();
    auto& roots = project.Get<SceneRoots>();
    std::string whyNot;
    if (TryToCopy(*shown, project, tree.Root(), whyNot)) co_return;

    co_await scenes.LoadMenu(false);
    if (TryToCopy(*shown, roots.Menu->Owner().In(), roots.Menu->Dialogs(), whyNot)) co_return;

    project.Get<CurrentLevel>().TutorialLevel = project.Get<LevelsData>().TutorialLevelCount;
    Task<DoneLoadGame> loaded = project.Get<Topic<DoneLoadGame>>().Next();
    co_await scenes.LoadGame();
    co_await loaded;
    co_await Delay(ShowSeconds - 2);  // the notice of the level's goals has gone by then
    if (std::string unused; TryToCopy(*shown, tree.First<GridView>()->Owner().In(), roots.Game->Interface(), unused))
        co_return;

    Log::Warning("{0} is shown without its own class: {1}", address, whyNot);
    co_await scenes.LoadMenu(false);
    WithoutOwnClass(project, address, *shown)->Copy(roots.Menu->Owner().In(), roots.Menu->Dialogs());
}
