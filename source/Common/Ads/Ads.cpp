#include "Common/Ads/Ads.h"
#include "Common/Ads/AdAdapters.h"
#include "Common/Ads/AdManager.h"
#include "Common/Ads/AdvertSheet.h"
#include "Common/Ads/StandInAdNetwork.h"

static void AddAdComponents(ComponentTypes& types)
{
    types.Add<AdManager>();
    types.Add<AdUnitAdManager>();
    types.Add<ZoneAdManager>();
    types.Add<PlacementAdManager>();
    types.Add<AdvertSheet>();
}

static void AddAds(Scope& project)
{
    SceneObject& root = project.Get<SceneTree>().Root();
    BindTemplateAsync<AdvertSheet>(project, "adverts/sheet", root);
    project.Add<StandInAdNetwork, IAdNetwork>();
    project.Provide(project.Get<Assets>().Load<Template>("adverts/manager")->Copy(project, root).Get<AdManager>());
}

const Feature AdsFeature{.AddComponents = AddAdComponents, .AddToProject = AddAds};
