#include "Meta/Boot/Boot.h"

#include "Common/Scenes/SceneLoader.h"
#include "Engine/Data/Assets.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Scene/Template.h"
#include "Meta/Boot/BenchmarkPage.h"
#include "Meta/Boot/LoadingPage.h"
#include "Meta/Boot/QuoteManager.h"
#include "Meta/Boot/SplashController.h"

static void AddBootComponents(ComponentTypes& types)
{
    types.Add<BenchmarkPage>();
    types.Add<LoadingPage>();
    types.Add<QuoteManager>();
    types.Add<SplashController>();
}

// The splash belongs to the project, since it must outlast the scene that takes the place of this one.
static void ShowSplash(Scope& project)
{
    auto& tree = project.Get<SceneTree>();
    if (tree.First<SplashController>()) return Log::Error("Dispose Current");
    project.Get<Assets>().Load<Template>("boot/splash")->Copy(project, tree.Root());
}

static void AddBootToProject(Scope& project)
{
    project.Add<QuoteList>(*project.Get<Assets>().Load<QuoteList>("boot/quotes"));
    project.Get<SceneLoader>().Add("Loading", [&project](Scope&) { ShowSplash(project); });
}

const Feature BootFeature{.AddComponents = AddBootComponents, .AddToProject = AddBootToProject};
