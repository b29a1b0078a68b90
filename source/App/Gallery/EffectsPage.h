#pragma once
#include "Engine/Scene/Scene.h"
#include "Engine/Tasks/Loop.h"

class AnimatedUI;
class ChainLightning;
class LaserControllerMerge;
class MovablePiece;
class PieceInteractable;

// One tile for each of the small components that templates carry for their looks. This drives those that need code.
class EffectsPage : public Component
{
public:
    void Started() override;
    void Fields(FieldList& f) override;

private:
    Task<> Strike();
    Task<> Shoot();
    Task<> FlyInCurves();
    Task<> HideCardAWhile();

    Ref<ChainLightning> _lightning;
    Ref<SceneObject> _lightningFrom, _lightningTo;
    Ref<LaserControllerMerge> _laser;
    Ref<SceneObject> _laserFrom, _laserTo;
    Ref<SceneObject> _flyer, _flyerFrom, _flyerTo;  // the marks stand on either side of their parent
    Ref<PieceInteractable> _touchedPiece;
    Ref<MovablePiece> _stuckPiece;
    Ref<AnimatedUI> _card;
};
