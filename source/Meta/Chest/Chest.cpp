#include "Meta/Chest/Chest.h"

#include "Engine/Scene/ComponentTypes.h"
#include "Meta/Chest/ChestDialog.h"
#include "Meta/Chest/ChestLogic.h"
#include "Meta/Chest/ChestManager.h"

const Feature ChestFeature{
    .AddComponents =
        [](ComponentTypes& types) {
            types.Add<ChestDialog>();
            types.Add<ChestManager>();
        },
    .AddToProject = [](Scope& project) { project.Add<ChestLogic>(); },
    .AddToMenu = [](Scope& menu,
                     SceneObject& dialogs) { BindTemplateAsync<ChestDialog>(menu, "chest/dialog", dialogs); },
};
