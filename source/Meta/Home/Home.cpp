#include "Meta/Home/Home.h"

#include "Engine/Data/Assets.h"
#include "Meta/Home/EggCounter.h"
#include "Meta/Home/HeartsButton.h"
#include "Meta/Home/HomeButtons.h"
#include "Meta/Home/HomePage.h"
#include "Meta/Home/HomeWidgets.h"
#include "Meta/Home/Pager/MainMenu.h"
#include "Meta/Home/Pager/MainMenuDownController.h"
#include "Meta/Home/Pager/MenuPreparer.h"
#include "Meta/Home/Pager/PageClip.h"
#include "Meta/Home/Pager/RedirectButton.h"
#include "Meta/Home/PlayButton.h"
#include "Meta/Home/PlayButtonTap.h"
#include "Meta/Home/Prompts/RateUsController.h"
#include "Meta/Home/Prompts/WelcomeBackController.h"
#include "Meta/Home/RoadMap/RoadMapButton.h"
#include "Meta/Home/SkipAnimPanel.h"

static void AddHomeComponents(ComponentTypes& types)
{
    types.Add<EggCounter>();
    types.Add<HeartsButton>();
    types.Add<HomeButtons>();
    types.Add<HomePage>();
    types.Add<HomeWidgets>();
    types.Add<MainMenu>();
    types.Add<MainMenuDownController>();
    types.Add<MenuPreparer>();
    types.Add<PageClip>();
    types.Add<PlayButton>();
    types.Add<PlayButtonTap>();
    types.Add<RateUsDialog>();
    types.Add<RedirectButton>();
    types.Add<RoadMapButton>();
    types.Add<RoadMapManager>();
    types.Add<SkipAnimPanel>();
}

static void AddHomeToMenu(Scope& menu, SceneObject& dialogs)
{
    BindTemplateAsync<RoadMapManager>(menu, "home/road-map/page", dialogs);
    BindTemplateAsync<RateUsDialog>(menu, "home/rate-us", dialogs);
    menu.Add<RateUsController>();
    menu.Add<WelcomeBackDef>(*menu.Get<Assets>().Load<WelcomeBackDef>("home/welcome-back"));
    menu.Add<WelcomeBackController>();
}

const Feature HomeFeature{.AddComponents = AddHomeComponents, .AddToMenu = AddHomeToMenu};
