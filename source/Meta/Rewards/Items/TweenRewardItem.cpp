#include "Meta/Rewards/Items/TweenRewardItem.h"

#include "Common/Menu/Widgets/RewardIcon.h"
#include "Common/Sound/AudioPlayer.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Common/Toolkit/BankItemExtension.h"
#include "Engine/Motion/Timeline.h"
#include "Engine/Motion/Tween.h"
#include "Framework/Bank/BankIds.h"
#include "Meta/Rewards/FlightTargets.h"
#include "Meta/Rewards/GameRewardAnimations.h"

void TweenRewardItem::Prepare(float circleFactor, int count, int factor, GameRewardAnimations& controller)
{
    _rewardController = controller;
    _count = count;
    if (count > 0) _worth = count;
    _factor = factor;
    if (circleFactor >= 0) _circleFactor = circleFactor;
    if (Icon()) Icon()->SetIcon({ItemId(), count});
    SetCounter(count);
}

void TweenRewardItem::SetCounter(int count)
{
    if (!_showCounter || !Icon()) return;

    std::string text;
    if (IsInfiniteItem()) text = count >= 1 ? _texts->GetText("ShortMinutes", count) : "";
    else if (ItemId() == BankId::MergeMagnet && count > 1)
        text = BankItemExtension::GetValueText({ItemId(), count}, *_texts);
    else if (count > 1 || _alwaysShowCounter) text = Format("{0}{1}", _counterPrefix, count);
    Icon()->SetText(text);
}

void TweenRewardItem::SetCounterColor()
{
    if (Icon()) Icon()->SetTextColour({0, 1, 0});
}

Task<> TweenRewardItem::Play(CancelToken ct, Ref<SceneObject> targetOverride)
{
    const CancelSource flight(ct, Life());
    if (_showFactor && _factor >= 2) co_await PlayFactor(flight.Token());

    SceneObject& moving = GetParent();
    _target = targetOverride ? targetOverride : Ref<SceneObject>(GetTarget());
    LocalMove(moving, _targets->Scatter(_circleRadius * _circleFactor), 0.1, {.Relative = true});
    const float from = _circleFactor > 0 ? 0 : 0.8f;  // one that flies from its place has been in sight already
    co_await Scale(moving, moving.LocalScale() * from, _fadeInDuration, {.Curve = OutElastic, .From = true})
        .Done(Life());

    if (_target) FlyAlongCurve(moving, _target->Position(), _bottomCurve, _moveDuration, _finalScale);
    else Scale(moving, 0, _moveDuration - LandingTime, {.Curve = InBack});
    co_await Delay(_moveDuration - LandingTime, flight.Token());

    if (_collectSFX) _collectSFX->PlayForget();
    _targets->Arrive(ItemId(), _worth, _target.Get());
}

Task<> TweenRewardItem::PlayFactor(CancelToken ct)
{
    SetCounter(_count / _factor);
    _txtFactor->SetText(Format("x{0}", _factor));
    co_await _factorAnim->Play().Done(ct);
    SetCounter(_count);
    SetCounterColor();
}

Task<> TweenRewardItem::PostPlay(CancelToken ct)
{
    if (_particleTrans && _target) LeaveParticles();
    co_await Delay(LandingTime, ct);
}

// The particles go to the target, so that they outlive the item and lie below the next dialog.
void TweenRewardItem::LeaveParticles()
{
    _particleTrans->SetParent(*_target);
    _particleTrans->SetPosition(_target->Position());
    _particleTrans->SetActive(true);
    _particleTrans->Destroy(1);
}

SceneObject* TweenRewardItem::Named(std::string_view name) const { return _targets->Find(name); }

bool TweenRewardItem::IsInfiniteItem() const { return BankId::IsUnlimited(ItemId()); }

void TweenRewardItem::Fields(FieldList& f)
{
    GameRewardItem::Fields(f);
    f.FIELDS(_fadeInDuration, _moveDuration, _finalScale, _circleRadius, _circleFactor, _bottomCurve, _showCounter,
        _alwaysShowCounter, _counterPrefix, _showFactor, _factorAnim, _txtFactor, _collectSFX, _parent, _particleTrans);
}
