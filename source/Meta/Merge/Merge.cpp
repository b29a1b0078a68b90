#include "Meta/Merge/Merge.h"

#include "Engine/Scene/ComponentTypes.h"
#include "Meta/Merge/Dialogs/MergeCameraController.h"
#include "Meta/Merge/Dialogs/MergeInfoItem.h"
#include "Meta/Merge/Dialogs/MergeItem.h"
#include "Meta/Merge/Dialogs/MergeTabHandler.h"
#include "Meta/Merge/Gems/GemDialog.h"
#include "Meta/Merge/Gems/GemInfoDialog.h"
#include "Meta/Merge/Gifts/MergeAdController.h"
#include "Meta/Merge/Gifts/MergeMagnetController.h"
#include "Meta/Merge/MergeButton.h"
#include "Meta/Merge/MergeButtonTap.h"
#include "Meta/Merge/MergeClaims.h"
#include "Meta/Merge/MergeItemPicture.h"
#include "Meta/Merge/Screen/EggItem.h"
#include "Meta/Merge/Screen/EggStrip.h"
#include "Meta/Merge/Screen/MergeActionPopUp.h"
#include "Meta/Merge/Screen/MergeDialog.h"
#include "Meta/Merge/Screen/MergeDialogPrizeAnimation.h"
#include "Meta/Merge/Screen/MergeEggPanel.h"
#include "Meta/Merge/Screen/MergeMagnetRun.h"
#include "Meta/Merge/Screen/MergeParentUI.h"
#include "Meta/Merge/Screen/MergePrizeReveal.h"
#include "Meta/Merge/Tutorials/MergeTutorials.h"

static void AddMergeScreenComponents(ComponentTypes& types)
{
    types.Add<EggItem>();
    types.Add<EggStrip>();
    types.Add<MergeActionPopUp>();
    types.Add<MergeAdController>();
    types.Add<MergeDialog>();
    types.Add<MergeDialogPrizeAnimation>();
    types.Add<MergeEggPanel>();
    types.Add<MergeMagnetController>();
    types.Add<MergeMagnetRun>();
    types.Add<MergeParentUI>();
    types.Add<MergePrizeReveal>();
}

static void AddMergeDialogComponents(ComponentTypes& types)
{
    types.Add<ConvertGemDialog>();
    types.Add<GemDialog>();
    types.Add<GemInfoDialog>();
    types.Add<LowEggDialog>();
    types.Add<MergeAdDialog>();
    types.Add<MergeCameraController>();
    types.Add<MergeInfoDialog>();
    types.Add<MergeInfoItem>();
    types.Add<MergeItem>();
    types.Add<MergeItemDialog>();
    types.Add<MergeLockDialog>();
    types.Add<MergeMagnetDialog>();
    types.Add<MergeTabHandler>();
    types.Add<MergeTutorialDialog>();
}

static void AddMergeTutorials(ComponentTypes& types)
{
    types.Add<MergeButton_TLogic>();
    types.Add<MergeClaim_TLogic>();
    types.Add<MergeAdd_TLogic>();
    types.Add<MergeAdd2_TLogic>();
    types.Add<MergeBack_TLogic>();
    types.Add<MergeMagnet_TLogic>();
}

static void AddMergeComponents(ComponentTypes& types)
{
    types.Add<MergeButton>();
    types.Add<MergeItemPicture>();
    types.Add<MergeButtonTap>();
    AddMergeScreenComponents(types);
    AddMergeDialogComponents(types);
    AddMergeTutorials(types);
}

static void AddMergeToMenu(Scope& menu, SceneObject& dialogs)
{
    menu.Add<MergeClaims>();
    BindTemplateAsync<MergeDialog>(menu, "merge/screen", dialogs);
    BindTemplateAsync<ConvertGemDialog>(menu, "merge/dialogs/convert-gems", dialogs);
    BindTemplateAsync<GemDialog>(menu, "merge/dialogs/gems", dialogs);
    BindTemplateAsync<GemInfoDialog>(menu, "merge/dialogs/gem-info", dialogs);
    BindTemplateAsync<LowEggDialog>(menu, "merge/dialogs/low-eggs", dialogs);
    BindTemplateAsync<MergeAdDialog>(menu, "merge/dialogs/advert", dialogs);
    BindTemplateAsync<MergeInfoDialog>(menu, "merge/dialogs/chain", dialogs);
    BindTemplateAsync<MergeItemDialog>(menu, "merge/dialogs/item", dialogs);
    BindTemplateAsync<MergeLockDialog>(menu, "merge/dialogs/locked", dialogs);
    BindTemplateAsync<MergeMagnetDialog>(menu, "merge/dialogs/magnet", dialogs);
    BindTemplateAsync<MergeTutorialDialog>(menu, "merge/dialogs/how-to-play", dialogs);
}

const Feature MergeFeature{.AddComponents = AddMergeComponents, .AddToMenu = AddMergeToMenu};
