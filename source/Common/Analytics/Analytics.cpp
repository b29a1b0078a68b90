#include "Common/Analytics/Analytics.h"
#include "Common/Analytics/ABTests/ABTestReporter.h"
#include "Common/Analytics/ABTests/LanguageTest.h"
#include "Common/Analytics/AnalyticsManager.h"
#include "Common/Analytics/AnalyticsServicesManager.h"
#include "Common/Analytics/AuthoredRemoteValues.h"
#include "Common/Analytics/EventFile.h"
#include "Common/Analytics/OutsideServiceSettings.h"
#include "Common/Analytics/PlayTimeController.h"
#include "Common/Analytics/RemoteConfigManager.h"
#include "Common/Analytics/Reports/ProgressionDataManager.h"
#include "Common/Analytics/Reports/ReportClient.h"
#include "Common/Analytics/SessionManager.h"
#include "Common/Analytics/ZazuConfigManager.h"
#include "Engine/Data/Assets.h"
#include "Engine/Scene/ComponentTypes.h"
#include "Engine/Services/AddInjected.h"
#include "Framework/Network/NetworkSettings.h"

static void AddAnalyticsComponents(ComponentTypes& types) { types.Add<LanguageTest>(); }

static void AddEventServices(Scope& project, const OutsideServiceSettings& settings)
{
    auto& clock = project.Get<Clock>();
    auto& services = project.Add<EventFile>(project.Get<Files>(), clock);
    auto& remote = project.Add<RemoteConfigManager>(project.Add<AuthoredRemoteValues>(project.Get<Assets>()), clock);
    auto& start = project.Add<AnalyticsServicesManager>(services, remote);
    auto& analytics = project.Add<AnalyticsManager>(services, start, settings, project.Get<Language>(), project.Loop());
    project.Add<SessionManager>(analytics, project.Loop(), project.Get<Topic<AppQuitting>>());
}

static void AddOperatorsServers(Scope& project, const OutsideServiceSettings& settings)
{
    const auto& network = project.Get<NetworkSettings>();
    auto orOwnServer = [&network](const std::string& address) {
        return address.empty() ? Format("http://{0}:{1}", network.Address, network.Port) : address;
    };
    auto& web = project.Get<Web>();
    auto& device = project.Get<Device>();
    auto& preferences = project.Get<PlayerPrefsPro>();
    project.Add<ZazuConfigManager, IRemoteTexts>(
        web, device, orOwnServer(settings.TableService), settings.TableId, settings.TableToken);

    project.Add<ReportClient>(web, device, preferences, orOwnServer(settings.ReportServer));
    project.Add<GameCommit>(project.Get<Files>());
    AddInjected<ProgressionDataManager, Core::IProgressionData, IViewProgressionData>(project);
}

static void AddAnalytics(Scope& project)
{
    auto& settings = project.Add<OutsideServiceSettings>(
        *project.Get<Assets>().Load<OutsideServiceSettings>("settings/outside-services"));
    AddEventServices(project, settings);
    AddOperatorsServers(project, settings);
    AddInjected<PlayTimeController>(project);
    AddInjected<ABTestReporter>(project);
}

const Feature AnalyticsFeature{.AddComponents = AddAnalyticsComponents, .AddToProject = AddAnalytics};
