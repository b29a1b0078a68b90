#include "App/Gallery/EffectsPage.h"
#include "App/Gallery/Parts/Effects/ChainLightning.h"
#include "App/Gallery/Parts/Effects/LaserControllerMerge.h"
#include "App/Gallery/Parts/Pieces/MovablePiece.h"
#include "App/Gallery/Parts/Pieces/PieceInteractable.h"
#include "Common/Dialogs/AnimatedUI.h"
#include "Engine/Motion/Tween.h"
#include "Framework/Utility/CatmullRomCurve.h"

void EffectsPage::Started()
{
    Strike().Forget();
    Shoot().Forget();
    FlyInCurves().Forget();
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

Task<> EffectsPage::FlyInCurves()
{
    constexpr float Bend = 80;
    const Vector3 from = _flyerFrom->LocalPosition(), to = _flyerTo->LocalPosition();
    for (bool returns = false;; returns = !returns)
    {
        const auto way = CatmullRomCurve::GetTwoPointCurveV2(returns ? to : from, returns ? from : to, false, Bend);
        co_await LocalFollow(*_flyer, {way.begin() + 1, way.end()}, 1.2, {.Curve = InOutSine}).Done(Life());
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
    f.FIELDS(_lightning, _lightningFrom, _lightningTo, _laser, _laserFrom, _laserTo, _flyer, _flyerFrom, _flyerTo,
        _touchedPiece, _stuckPiece, _card);
}
