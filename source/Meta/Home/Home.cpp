#include "Meta/Home/Home.h"
#include "Engine/Scene/Template.h"
#include "Meta/Home/FirstPage.h"

const Feature HomeFeature{
    .AddComponents = [](ComponentTypes& types) { types.Add<FirstPage>(); },
    .AddToMenu = [](Scope& menu, SceneObject&) { menu.Add<HomeServices>(menu); },
};
