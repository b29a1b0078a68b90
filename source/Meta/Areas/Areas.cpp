#include "Meta/Areas/Areas.h"

#include "Meta/Areas/AreaCompletedDialog.h"
#include "Meta/Areas/AreaManager.h"
#include "Meta/Areas/AreaView.h"
#include "Meta/Areas/Character/EpisodeCharAnim.h"
#include "Meta/Areas/Character/EpisodeSkinPoint.h"
#include "Meta/Areas/Character/WornSkin.h"
#include "Meta/Areas/EpisodeUnlockDialog.h"
#include "Meta/Areas/Lists/AreaDialog.h"
#include "Meta/Areas/Lists/AreaPageItem.h"
#include "Meta/Areas/Lists/DisableScrollOnZoom.h"
#include "Meta/Areas/Lists/EpisodeDialog.h"
#include "Meta/Areas/Lists/EpisodePage.h"
#include "Meta/Areas/Lists/EpisodePageItem.h"
#include "Meta/Areas/Lists/EpisodeProgress.h"
#include "Meta/Areas/Lists/PhotoCollectionTabHandler.h"
#include "Meta/Areas/Lists/RoadList.h"
#include "Meta/Areas/LowStarDialog.h"
#include "Meta/Areas/SceneView.h"

static void AddAreaComponents(ComponentTypes& types)
{
    types.Add<AreaCompletedDialog>();
    types.Add<AreaDialog>();
    types.Add<AreaManager>();
    types.Add<AreaPageItem>();
    types.Add<AreaView>();
    types.Add<DisableScrollOnZoom>();
    types.Add<EpisodeCharAnim>();
    types.Add<EpisodeDialog>();
    types.Add<EpisodePage>();
    types.Add<EpisodePageItem>();
    types.Add<EpisodeProgress>();
    types.Add<EpisodeSkinPoint>();
    types.Add<EpisodeUnlockDialog>();
    types.Add<LowStarDialog>();
    types.Add<PhotoCollectionTabHandler>();
    types.Add<RoadList>();
    types.Add<SceneView>();
    types.Add<WornSkin>();
}

static void AddAreaDialogs(Scope& menu, SceneObject& dialogs)
{
    BindTemplateAsync<AreaCompletedDialog>(menu, "episodes/dialogs/area-completed", dialogs);
    BindTemplateAsync<AreaDialog>(menu, "episodes/dialogs/area", dialogs);
    BindTemplateAsync<EpisodeDialog>(menu, "episodes/dialogs/episode", dialogs);
    BindTemplateAsync<EpisodeUnlockDialog>(menu, "episodes/dialogs/episode-unlocked", dialogs);
    BindTemplateAsync<LowStarDialog>(menu, "episodes/dialogs/low-star", dialogs);
}

const Feature AreasFeature{.AddComponents = AddAreaComponents, .AddToMenu = AddAreaDialogs};
