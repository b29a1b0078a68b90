#include "Meta/Pass/Pass.h"
#include "Meta/Pass/BonusBankItem.h"
#include "Meta/Pass/ZestlePassController.h"
#include "Meta/Pass/ZestlePassDialog.h"
#include "Meta/Pass/ZestlePassInfoDialog.h"
#include "Meta/Pass/ZestlePassPrize.h"
#include "Meta/Pass/ZestlePassStepItem.h"

static void AddPassComponents(ComponentTypes& types)
{
    types.Add<ZestlePassController>();
    types.Add<ZestlePassDialog>();
    types.Add<ZestlePassInfoDialog>();
    types.Add<ZestlePassStepItem>();
    types.Add<ZestlePassPrize>();
    types.Add<BonusBankItem>();
}

static void AddPassToMenu(Scope& menu, SceneObject& dialogs)
{
    BindTemplateAsync<ZestlePassDialog>(menu, "pass/dialog", dialogs);
    BindTemplateAsync<ZestlePassInfoDialog>(menu, "pass/info", dialogs);
}

const Feature PassFeature{.AddComponents = AddPassComponents, .AddToMenu = AddPassToMenu};
