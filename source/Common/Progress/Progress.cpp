#include "Common/Progress/Progress.h"
#include "Common/Network/NetworkCaller.h"
#include "Common/Progress/AreaLogic.h"
#include "Common/Progress/MadnessLogic.h"
#include "Common/Progress/ZestlePassLogic.h"
#include "Framework/Storage/StorageTopics.h"

static void AddAreas(Scope& project)
{
    auto& assets = project.Get<Assets>();
    auto& areas = project.Add<AreasCollection>(*assets.Load<AreasCollection>("episodes/episodes"));
    auto& road = project.Add<EpisodeDef>(*assets.Load<EpisodeDef>("episodes/road"));
    auto& logic = project.Add<AreaLogic>(areas, road, project.Get<UserWallet>(), project.Get<PlayerPrefsPro>());
    project.Get<Topic<DoneOnlineObjectLoad>>().Subscribe(logic.Life(), [&logic](const DoneOnlineObjectLoad& load) {
        if (load.Successful) logic.Initialize();
    });
}

static void AddZestlePass(Scope& project)
{
    auto& chest = BindTemplateAsync<ZestlePassChestDialog>(project, "pass/activation", project.Get<SceneTree>().Root());
    project.Add<ZestlePassLogic>(project.Get<UserWallet>(), project.Get<IOnlineTime>(), project.Get<ZestlePassDef>(),
        project.Get<ZestlePassData>(), project.Get<IBankApi>(), project.Get<NetworkCaller>(), project.Get<MyProfile>(),
        project.Get<IUsersApi>(), project.Get<IStorageSync>(), project.Get<ITeamManager>(), project.Get<IStorageApi>(),
        chest);
}

const Feature ProgressFeature{
    .AddComponents = [](ComponentTypes& types) { types.Add<ZestlePassChestDialog>(); },
    .AddToProject =
        [](Scope& project) {
            AddAreas(project);
            AddZestlePass(project);
            project.Add<MadnessLogic>(project.Get<EventDefList>(), project.Get<IOnlineTime>());
        },
};
