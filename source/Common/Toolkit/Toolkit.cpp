#include "Common/Toolkit/Toolkit.h"
#include "Common/Controls/AccordionSlider.h"
#include "Common/Controls/BackButton.h"
#include "Common/Controls/BaseBoard.h"
#include "Common/Controls/KeyNavigation.h"
#include "Common/Controls/Pager.h"
#include "Common/Controls/ScrollBroadcaster.h"
#include "Common/Controls/TabButton.h"
#include "Common/Controls/TabController.h"
#include "Common/Dialogs/Toast.h"
#include "Common/Dialogs/ToastGift.h"
#include "Common/Dialogs/ToastView.h"
#include "Common/Dialogs/WebDialog.h"
#include "Common/Layout/SafeArea.h"
#include "Common/Look/Look.h"
#include "Common/Toolkit/TimeUtility.h"
#include "Framework/Utility/StaticVariables.h"

void AddToolkitComponents(ComponentTypes& types)
{
    AddLookComponents(types);
    types.Add<AnimatedUIOptions>();
    types.Add<AnimatedUI>();
    types.Add<BackButton>();
    types.Add<WebView>();
    types.Add<WebDialog>();
    types.Add<ToastView>();
    types.Add<Toast>();
    types.Add<ToastHeight>();
    types.Add<ToastGift>();
    types.Add<RowSnap>();
    types.Add<Pager>();
    types.Add<ScrollBroadcaster>();
    types.Add<BaseBoard>();
    types.Add<TabButton>();
    types.Add<TabController>();
    types.Add<Accordion>();
    types.Add<AccordionList>();
    types.Add<AccordionSlider>();
    types.Add<SafeArea>();
}

void AddToolkit(Scope& project)
{
    MirrorWithLanguage(project);
    project.Add<KeyNavigation>(project);
    project.Add<TimeUtility>();
    auto& assets = project.Get<Assets>();
    project.Add<StaticVariables>(*assets.Load<StaticVariables>("settings/variables"));
    SceneObject& root = project.Get<SceneTree>().Root();
    project.Provide(assets.Load<Template>("toasts/toasts")->Copy(project, root).Get<Toast>());
    BindTemplateAsync<WebDialog>(project, "dialogs/web", root);
}
