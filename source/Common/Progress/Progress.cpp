#include "Common/Progress/Progress.h"
#include "Common/Progress/AreaLogic.h"
#include "Common/Progress/MadnessLogic.h"
#include "Common/Progress/SeasonSettlement.h"
#include "Common/Progress/ZestlePassLogic.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Utility/LastLevel.h"

static void AddAreas(Scope& project)
{
    auto& assets = project.Get<Assets>();
    project.Add<AreasCollection>(*assets.Load<AreasCollection>("episodes/episodes"));
    FromJson(project.Add<EpisodeDef>(), WithLastLevel(assets.ReadJson("episodes/road"), assets),
        Reading("episodes/road.json", true));
    auto& logic = project.Add<AreaLogic>();
    project.Get<Topic<DoneOnlineObjectLoad>>().Subscribe(logic.Life(), [&logic](const DoneOnlineObjectLoad& load) {
        if (load.Successful) logic.Initialize();
    });
}

const Feature ProgressFeature{
    .AddComponents = [](ComponentTypes& types) { types.Add<ZestlePassChestDialog>(); },
    .AddToProject =
        [](Scope& project) {
            AddAreas(project);
            BindTemplateAsync<ZestlePassChestDialog>(project, "pass/activation", project.Get<SceneTree>().Root());
            project.Add<ZestlePassLogic>();
            project.Add<SeasonSettlement>();
            project.Add<MadnessLogic>();
        },
};
