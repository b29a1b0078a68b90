#include "Meta/Madness/Madness.h"
#include "Common/Menu/Widgets/ProgressBar.h"
#include "Meta/Madness/BookOfTreasureLogic.h"
#include "Meta/Madness/MadnessController.h"
#include "Meta/Madness/MadnessDialog.h"
#include "Meta/Madness/MadnessInfoDialog.h"
#include "Meta/Madness/MadnessItem.h"
#include "Meta/Madness/MadnessMissionView.h"
#include "Meta/Madness/PropellerMadnessLogic.h"

const Feature MadnessFeature{
    .AddComponents =
        [](ComponentTypes& types) {
            types.Add<MadnessMissionView>();
            types.Add<MadnessController>();
            types.Add<MadnessDialog>();
            types.Add<MadnessInfoDialog>();
            types.Add<MadnessItem>();
        },
    .AddToProject =
        [](Scope& project) {
            project.Add<PropellerMadnessLogic>();
            project.Add<BookOfTreasureLogic>();
        },
    .AddToMenu =
        [](Scope& menu, SceneObject& dialogs) {
            BindTemplateAsync<MadnessDialog>(menu, "madness/levels", dialogs);
            BindTemplateAsync<MadnessInfoDialog>(menu, "madness/info", dialogs);
        },
};
