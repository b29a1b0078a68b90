#include "MiniGames/Arcade/Movers/ObjectMover.h"
#include "Common/Layout/ToScreen.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Motion/Fields.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Tasks/Waits.h"
#include "MiniGames/Arcade/Movers/FlappyEvents.h"
#include "MiniGames/Arcade/ObjectPooler.h"

void ObjectMover::Fields(FieldList& f)
{
    f.FIELDS(_ease);
    f("PoolTag", _poolTag)("Delay", _delay)("Direction", _direction);
}

void ObjectMover::Spawn(Vector3 position)
{
    _inPlay.Renew();
    Owner().SetPosition(position);
    Owner().SetActive(true);
}

void ObjectMover::Move(float speed)
{
    _motion = ::Move(Owner(), _direction, speed,
        {.Curve = _ease, .Loops = -1, .Loop = LoopKind::Onwards, .Relative = true, .BySpeed = true});
    ReturnAfterDelay().Forget();
}

Task<> ObjectMover::ReturnAfterDelay()
{
    co_await Delay(_delay, _inPlay.Token());
    BackToPool();
}

void ObjectMover::Move(
    float firstDestination, float finalDestination, float speed, float timeScale, std::function<void()> callback)
{
    auto moveTo = [=, this](float x) {
        _motion = ::Move(Owner(), {x, 0}, speed, {.Curve = _ease, .Only = Axes::X, .BySpeed = true});
        _motion.SetSpeed(timeScale);
    };
    moveTo(firstDestination);
    _motion.OnEnd([=, this] {
        if (callback) callback();
        if (!Owner().IsActiveSelf()) return;  // it was called back there
        moveTo(finalDestination);
        _motion.OnEnd([this] { BackToPool(); });
    });
}

void ObjectMover::MoveSpeedBase(float end, float direction, float speed, float timeScale)
{
    FlappyEvents& events = FlappyEvents::Above(*this);
    events.OnSpeedUp.Subscribe(_inPlay.Token(), [this](float factor) { _tweenHandler.UpdateTimeScale(factor); });
    events.OnLostAction.Subscribe(_inPlay.Token(), [this](auto) { _tweenHandler.UpdateTimeScale(0); });
    events.OnRetryAction.Subscribe(_inPlay.Token(), [this](auto) { BackToPool(); });
    _tweenHandler.MoveSpeedBase(Owner(), direction, speed, timeScale, _ease);
    AddActionOnPosition({end, 0}, [this] { BackToPool(); });
}

void ObjectMover::AddActionOnPosition(Vector3 position, std::function<void()> callback)
{
    _tweenHandler.AddActionOnPosition(position, std::move(callback));
}

void ObjectMover::Collect()
{
    constexpr double Seconds = 0.5;
    FlyAway(_screen->Main()->ToWorld(ToScreen(*Counter, {}).Min), Seconds);
}

void ObjectMover::FlyAway(Vector3 counter, double seconds)
{
    _tweenHandler.Stop();
    _motion.Kill();
    _motion = ::Move(Owner(), counter, seconds, {.Curve = InQuad});
    _motion.OnStep([this] { _tweenHandler.CheckReach(); });  // it still passes the marks on its way
    _motion.OnEnd([this] { BackToPool(); });
}

void ObjectMover::BackToPool()
{
    if (!Owner().IsActiveSelf()) return;
    _inPlay.Cancel();
    _tweenHandler.Dispose();
    _motion.Kill();
    Owner().SetActive(false);
    Owner().Parent()->Get<ObjectPooler>().BackToPool(Owner(), _poolTag);
}
