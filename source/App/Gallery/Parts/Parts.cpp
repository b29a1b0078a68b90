#include "App/Gallery/Parts/Parts.h"
#include "App/Gallery/Parts/ABTests/ABTest.h"
#include "App/Gallery/Parts/Effects/AnimatedStar.h"
#include "App/Gallery/Parts/Effects/ChainLightning.h"
#include "App/Gallery/Parts/Effects/LaserControllerMerge.h"
#include "App/Gallery/Parts/Effects/LoadAnimOnEnable.h"
#include "App/Gallery/Parts/Effects/MagicMirror.h"
#include "App/Gallery/Parts/Effects/RenderParticlesEffect.h"
#include "App/Gallery/Parts/Layout/ComponentFollower.h"
#include "App/Gallery/Parts/Layout/RedirectRectSize.h"
#include "App/Gallery/Parts/Layout/UIComponentFitter.h"
#include "App/Gallery/Parts/Layout/UISafeArea.h"
#include "App/Gallery/Parts/Lists/AccordionController.h"
#include "App/Gallery/Parts/Lists/MergeSwipe.h"
#include "App/Gallery/Parts/MiniGames/EndPanels.h"
#include "App/Gallery/Parts/MiniGames/FadeElement.h"
#include "App/Gallery/Parts/Pieces/DiscoBoosterLaser.h"
#include "App/Gallery/Parts/Pieces/LineManager.h"
#include "App/Gallery/Parts/Pieces/MovablePiece.h"
#include "App/Gallery/Parts/Pieces/PieceInteractable.h"
#include "App/Gallery/Parts/Text/LocalizeAnimatedTextDirection.h"
#include "App/Gallery/Parts/Text/LocalizeFont.h"
#include "App/Gallery/Parts/Text/ScrivoStyle.h"
#include "App/Gallery/Parts/Text/Scrivo_LegacyText.h"

static void AddListParts(ComponentTypes& types)
{
    types.Add<AccordionController>();
    types.Add<LayoutController>();
    types.Add<ItemBoard>();
    types.Add<MergeSwipe>();
    types.Add<HorizontalScrollSnap>();
    types.Add<VerticalScrollSnap>();
}

static void AddLayoutParts(ComponentTypes& types)
{
    types.Add<UISafeArea>();
    types.Add<UIComponentFitter>();
    types.Add<ComponentFollower>();
    types.Add<RedirectRectSize>();
}

static void AddTextParts(ComponentTypes& types)
{
    types.Add<ScrivoStyle>();
    types.Add<Scrivo_LegacyText>();
    types.Add<LocalizeFont>();
    types.Add<LocalizeAnimatedTextDirection>();
}

static void AddEffectParts(ComponentTypes& types)
{
    types.Add<AnimatedStar>();
    types.Add<ChainLightning>();
    types.Add<LaserControllerMerge>();
    types.Add<MagicMirror>();
    types.Add<RenderParticlesEffect>();
    types.Add<LoadAnimOnEnable>();
}

static void AddABTestParts(ComponentTypes& types)
{
    types.Add<SceneObjectTest>();
    types.Add<ImageTest>();
    types.Add<AudioSourceTest>();
    types.Add<AsyncAudioSourceTest>();
    types.Add<AudioPlayerTest>();
}

static void AddPlayParts(ComponentTypes& types)
{
    types.Add<WinPanel>();
    types.Add<LostPanel>();
    types.Add<FadeElement>();
    types.Add<PieceInteractable>();
    types.Add<MovablePiece>();
    types.Add<LineManager>();
    types.Add<DiscoBoosterLaser>();
}

void AddGalleryParts(ComponentTypes& types)
{
    AddListParts(types);
    AddLayoutParts(types);
    AddTextParts(types);
    AddEffectParts(types);
    AddABTestParts(types);
    AddPlayParts(types);
}
