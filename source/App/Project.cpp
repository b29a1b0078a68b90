/*
 * Fills the project's scope with its services, in the order in which they need one another: files
 * and settings, clock and chance, component types, drawing and language, then network, shell and
 * features. Later lines fetch what earlier ones added, so a line can move up only if nothing it
 * uses is added in between. The main menu is merely registered here, to be composed when it is
 * loaded.
 */
#include "App/Project.h"
#include "App/Features.h"
#include "App/Gallery/Gallery.h"
#include "App/Networking.h"
#include "App/ProgressKeeper.h"
#include "Common/Analytics/Reports/ReportRecords.h"
#include "Common/Network/NetworkCaller.h"
#include "Common/Scenes/SceneLoader.h"
#include "Common/Shell/Shell.h"
#include "Common/Sound/Sound.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/TextComponents.h"
#include "Common/Toolkit/Toolkit.h"
#include "Engine/Base/Clock.h"
#include "Engine/Data/Assets.h"
#include "Engine/Data/Random.h"
#include "Engine/Draw/Draw.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Interface/Interface.h"
#include "Engine/Motion/Clips.h"
#include "Engine/Motion/Motions.h"
#include "Engine/Scene/Template.h"
#include "Engine/Services/AppEvents.h"
#include "Engine/Services/Topic.h"
#include "Engine/Web/Device.h"
#include "Framework/Utility/CrashTrack.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include "Meta/Boot/PreLoad.h"
#include "Meta/Home/MenuScene.h"

static void DescribeBuild(Scope& project, CrashTrack& crashes)
{
    auto& language = project.Get<Language>();
    crashes.Set("Version", project.Get<Device>().Version());
    crashes.Set("Commit", project.Get<GameCommit>().Commit());
    crashes.Set("Language", language.Code());
    // Without this, reports after a switch would still name the first language. The subscription
    // is tied to the life of the tracker that it writes to.
    language.Changed.Subscribe(crashes.Life(), [&](auto&) { crashes.Set("Language", language.Code()); });
}

void ComposeProject(Scope& project, const Launch& launch)
{
    auto& files = project.Add<Files>(launch.Data, "assets");
    if (launch.ReportsCrashes) project.Add<CrashTrack>(files, project.Loop());
    auto& assets = project.Add<Assets>(files);
    // Read before DevelopmentBuild and PlayerPrefsPro, since the first is made from these settings
    // and the second from the first.
    auto& network = project.Add<NetworkSettings>(ReadNetworkSettings(assets, launch));
    auto& build = project.Add<DevelopmentBuild>(DevelopmentBuild{network.IsDevelopServer});
    auto& preferences = project.Add<PlayerPrefsPro>(project.Add<Preferences>(files), build);
    AddAppEvents(project);
    auto& clock = project.Add<Clock>();
    // Has to precede LoadLocale and AddNetworking, which both use this clock.
    if (launch.Now) clock.Set(*launch.Now);
    if (launch.Zone) clock.Set(*launch.Zone);
    if (launch.Headless) project.Add<Random>(1);  // the same looks in every run
    else project.Add<Random>();

    // The table is filled completely, features included, before Template::ReadFrom gets it, so
    // that templates can name any of these components.
    auto& types = project.Add<ComponentTypes>();
    AddDrawingComponents(types);
    AddInterfaceComponents(types);
    AddTextComponents(types);
    AddMotionComponents(types);
    AddSoundComponents(types);
    AddToolkitComponents(types);
    AddNetworkComponents(types);
    AddShellComponents(types);
    AddGalleryComponents(types);
    // A feature may leave either function empty, and is then skipped in that round.
    for (const Feature& feature : Features())
        if (feature.AddComponents) feature.AddComponents(types);

    project.Add<Motions>(project.Loop());
    project.Add<SceneTree>(project);
    AddDrawing(project, "node_modules");
    project.Get<Screen>().SetSize(launch.Size);
    project.Get<Screen>().SetMargins(launch.Notch, 0);
    AddInterface(project);
    // A language from the launch wins over whatever the saved preferences and the clock would
    // suggest.
    std::string language = launch.Language.empty() ? PreLoad::LoadLocale(preferences, clock) : launch.Language;
    project.Add<DynamicTexts>(project.Add<Language>(assets, language));
    AddSound(project, "build/sounds", launch.Headless);
    Template::ReadFrom(assets, types);

    AddToolkit(project);
    AddNetworking(project, launch);
    AddNetworkCaller(project);
    project.Add<ProgressKeeper>();
    AddShell(project);
    for (const Feature& feature : Features())
        if (feature.AddToProject) feature.AddToProject(project);
    project.Get<SceneLoader>().Add("MainMenu", [](Scope& menu) { ComposeMenuScene(menu, Features()); });
    // Waits until the end because Device comes only with AddNetworking. Without crash reports
    // there is no tracker, and nothing to describe.
    if (auto* crashes = project.Find<CrashTrack>()) DescribeBuild(project, *crashes);
}
