#include "App/Gallery/EffectsPage.h"
#include "App/Gallery/Parts/Effects/ChainLightning.h"
#include "App/Gallery/Parts/Effects/LaserControllerMerge.h"
#include "App/Gallery/Parts/Pieces/MovablePiece.h"
#include "App/Gallery/Parts/Pieces/PieceInteractable.h"
#include "Common/Dialogs/AnimatedUI.h"

void EffectsPage::Started()
{
    Strike().Forget();
    Shoot().Forget();
    _touchedPiece->OnPointerDown = [this](const PiecePointed&) { _stuckPiece->CantMove(); };
    _card->DisposeRequested.Subscribe(Life(), [this](const auto&) { HideCardAWhile().Forget(); });
}

Task<> EffectsPage::Strike()
{
    co_await NextFrame(Life());  // the tiles have been laid out by then
    co_await _lightning->Show(*_lightningFrom, _lightningTo->Position(), Life());
}

Task<> EffectsPage::Shoot()
{
    for (;;)
    {
        co_await Delay(0.8, Life());
        _laser->ResetTrail();
        co_await _laser->PlayLaser(_laserFrom->Position(), _laserTo->Position(), Life());
    }
}

Task<> EffectsPage::HideCardAWhile()
{
    _card->Owner().SetActive(false);
    _card->Options().Sequence->Restore();
    co_await Delay(1, Life());
    _card->Owner().SetActive(true);
}

void EffectsPage::Fields(FieldList& f)
{
    f("_lightning", _lightning)("_lightningFrom", _lightningFrom)("_lightningTo", _lightningTo);
    f("_laser", _laser)("_laserFrom", _laserFrom)("_laserTo", _laserTo);
    f("_touchedPiece", _touchedPiece)("_stuckPiece", _stuckPiece)("_card", _card);
}
