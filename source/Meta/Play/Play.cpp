#include "Meta/Play/Play.h"

#include "Common/Menu/Doors.h"
#include "Engine/Scene/ComponentTypes.h"
#include "Meta/Play/BuyHeartDialog.h"
#include "Meta/Play/GiftPowerUpDialog.h"
#include "Meta/Play/KeepPlayingDialog.h"
#include "Meta/Play/LevelStarter.h"
#include "Meta/Play/PlayDialog.h"
#include "Meta/Play/PlayPrizeBoard.h"
#include "Meta/Play/PlayPrizeItem.h"
#include "Meta/Play/PrizeFactorPanel.h"
#include "Meta/Play/ReplayCompletedLevelDialog.h"
#include "Meta/Play/SeabirdGiftDialog.h"
#include "Meta/Play/SeabirdPanel.h"
#include "Meta/Play/SkipTutorialDialog.h"
#include "Meta/Play/TutorialManager.h"

static void AddPlayComponents(ComponentTypes& types)
{
    types.Add<BuyHeartDialog>();
    types.Add<GiftPowerUpDialog>();
    types.Add<KeepPlayingDialog>();
    types.Add<PlayDialog>();
    types.Add<PlayPrizeBoard>();
    types.Add<PlayPrizeItem>();
    types.Add<PrizeFactorPanel>();
    types.Add<ReplayCompletedLevelDialog>();
    types.Add<SeabirdGiftDialog>();
    types.Add<SeabirdPanel>();
    types.Add<SkipTutorialDialog>();
}

static void AddPlayToMenu(Scope& menu, SceneObject& dialogs)
{
    BindDoor<PlayDoor>(menu, "play/dialog", dialogs);
    BindTemplateAsync<BuyHeartDialog>(menu, "play/buy-heart", dialogs);
    BindTemplateAsync<GiftPowerUpDialog>(menu, "play/gift-power-up", dialogs);
    BindTemplateAsync<KeepPlayingDialog>(menu, "play/keep-playing", dialogs);
    BindTemplateAsync<ReplayCompletedLevelDialog>(menu, "play/replay-completed", dialogs);
    BindTemplateAsync<SeabirdGiftDialog>(menu, "play/seabird-gift", dialogs);
    BindTemplateAsync<SkipTutorialDialog>(menu, "play/skip-tutorial", dialogs);
    menu.Add<LevelStarter>();
    menu.Add<Meta::TutorialManager>();
}

const Feature PlayFeature{.AddComponents = AddPlayComponents, .AddToMenu = AddPlayToMenu};
