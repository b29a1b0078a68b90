#pragma once
#include "Meta/Rewards/Items/GameRewardItem.h"

class AudioPlayer;
class DynamicTexts;
class FlightTargets;
class Scrivo;
class Timeline;

// Pops up, then flies along a bent path to the target of its kind. Where that is not shown it shrinks away on the spot.
class TweenRewardItem : public GameRewardItem
{
public:
    void Prepare(float circleFactor, int count, int factor, GameRewardAnimations& controller) override;
    Task<> Play(CancelToken ct, Ref<SceneObject> targetOverride) override;  // ends a moment before it is there
    Task<> PostPlay(CancelToken ct) override;
    void SetCounter(int count);
    void SetCounterColor();  // green, for an amount that has grown

    void Fields(FieldList& f) override;

protected:
    virtual SceneObject* GetTarget() const = 0;
    SceneObject& GetParent() const { return _parent ? *_parent : Owner(); }  // what moves
    SceneObject* Named(std::string_view name) const;
    bool IsInfiniteItem() const;

    int _count = 0;  // on its label
    Ref<GameRewardAnimations> _rewardController;

private:
    static constexpr double LandingTime = 0.1;

    Task<> PlayFactor(CancelToken ct);
    void LeaveParticles();

    float _fadeInDuration = 0.3f, _moveDuration = 1;  // seconds
    float _circleRadius = 1, _circleFactor = 1;       // of the scatter, in units of the canvas
    float _finalScale = 0.5f;
    bool _bottomCurve = true;  // first sideways, then up or down
    bool _showCounter = false, _alwaysShowCounter = false, _showFactor = false;
    std::string _counterPrefix = "x";
    AssetRef<AudioPlayer> _collectSFX;
    Ref<Timeline> _factorAnim;
    Ref<Scrivo> _txtFactor;
    Ref<SceneObject> _parent, _particleTrans;  // optional

    int _factor = 0;

    Service<FlightTargets> _targets;
    Service<DynamicTexts> _texts;

    int _worth = 1;  // what its counter gains
    Ref<SceneObject> _target;
};
