#include "Gameplay/Merge/MergeBoard.h"
#include "Board/Pieces/BoardAssets.h"
#include "Common/Progress/AreasCollection.h"
#include "Gameplay/Merge/MergeContext.h"
#include "Gameplay/Merge/MergePrizes.h"
#include "Gameplay/Merge/MergeSettings.h"
#include "Gameplay/Merge/Rules/MergeCatalogue.h"
#include "Gameplay/Merge/Visual/MergeCloud.h"
#include "Gameplay/Merge/Visual/MergeInputController.h"
#include "Gameplay/Merge/Visual/MergeTrailController.h"

static void AddMergeBoardComponents(ComponentTypes& types)
{
    types.Add<MergeContext>();
    types.Add<MergeParent>();
    types.Add<MergeGridView>();
    types.Add<MergeBackground>();
    types.Add<MergeInputController>();
    types.Add<MergeCloud>();
    types.Add<MergeTrailController>();
}

static void AddMergeBoardServices(Scope& project)
{
    project.AddTopics<NeedMergeItem, NeedAutoMergeUpdate, UpdateAutoMergeAvailableInGrid, AutoMergeAvailableInGrid,
        MergePrizeClaimed, NeedTileUnlock, NeedTrailItem>();

    auto& assets = project.Get<Assets>();
    project.Add<Core::BoardAssets>(assets);  // at hand when a merge board opens
    project.Add<MergeSettings>(*assets.Load<MergeSettings>("merge-board/settings"));
    const auto& prizes = project.Add<MergePrizes>(*assets.Load<MergePrizes>("merge-board/prizes"));
    const auto& catalogue = project.Add<MergeCatalogue>(*assets.Load<MergeCatalogue>(MergeCatalogue::Address));
    for (const std::string& fault : catalogue.FindFaults(project.Get<AreasCollection>(), prizes))
        Log::Error("{0}", fault);
}

const Feature MergeBoardFeature{.AddComponents = AddMergeBoardComponents, .AddToProject = AddMergeBoardServices};
