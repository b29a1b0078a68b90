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
#include "Engine/Services/Scope.h"
#include "Framework/Network/NetworkSettings.h"

static void AddAnalyticsComponents(ComponentTypes& types) { types.Add<LanguageTest>(); }

static void AddEventServices(Scope& project)
{
    project.Add<EventFile, IEventServices>();
    project.Add<AuthoredRemoteValues, IRemoteValues>();
    project.Add<RemoteConfigManager>();
    project.Add<AnalyticsServicesManager>();
    project.Add<AnalyticsManager>();
    project.Add<SessionManager>();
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
    project.Add<ProgressionDataManager, Core::IProgressionData, IViewProgressionData>();
}

static void AddAnalytics(Scope& project)
{
    auto& settings = project.Add<OutsideServiceSettings>(
        *project.Get<Assets>().Load<OutsideServiceSettings>("settings/outside-services"));
    AddEventServices(project);
    AddOperatorsServers(project, settings);
    project.Add<PlayTimeController>();
    project.Add<ABTestReporter>();
}

const Feature AnalyticsFeature{.AddComponents = AddAnalyticsComponents, .AddToProject = AddAnalytics};
