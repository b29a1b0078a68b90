#include "MiniGames/Flappy/FlappyMover.h"
#include "Engine/Data/EnumTable.h"
#include "Engine/Motion/Fields.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Physics/Body.h"
#include "MiniGames/Arcade/Movers/FlappyEvents.h"
#include "MiniGames/Arcade/ObjectPooler.h"
#include "MiniGames/Flappy/FlappyUI.h"

const NameTable& NamesOf(FlappyObjectType) { return EnumTable<FlappyObjectType>(); }

void FlappyMover::Fields(FieldList& f) { f("Type", Type)("CoinPos", CoinPos)("_poolTag", _poolTag)("_ease", _ease); }

void FlappyMover::Spawn(Vector3 position, float timeScale, float xOut, const FlappyUI& counters)
{
    _counters = counters;
    _inPlay.Renew();
    FlappyEvents& events = FlappyEvents::Above(*this);
    events.OnSpeedUp.Subscribe(_inPlay.Token(), [this](float factor) { _tweenHandler.UpdateTimeScale(factor); });
    events.OnLostAction.Subscribe(_inPlay.Token(), [this](auto) { _tweenHandler.UpdateTimeScale(0); });
    events.OnRetryAction.Subscribe(_inPlay.Token(), [this](auto) { BackToPool(); });

    Owner().SetPosition(position);
    Owner().SetActive(true);
    if (auto* body = Owner().Find<Body>()) body->Simulated = true;
    _tweenHandler.MoveSpeedBase(Owner(), -1, 1, timeScale, _ease);
    AddActionOnPosition({xOut, 0}, [this] { BackToPool(); });
}

void FlappyMover::AddActionOnPosition(Vector3 position, std::function<void()> callback)
{
    _tweenHandler.AddActionOnPosition(position, std::move(callback));
}

void FlappyMover::Collect()
{
    Owner().Get<Body>().Simulated = false;  // on its way it may pass the bird again
    _tweenHandler.Stop();
    const Vector3 counter = Type == FlappyObjectType::Coin ? _counters->GetCoinPos() : _counters->GetBoosterPos();
    Move(Owner(), counter, _counters->CollectAnimationTime, {.Curve = InQuad})
        .KillWith(_inPlay.Token())
        .OnStep([this] { _tweenHandler.CheckReach(); })  // a coin in place of columns counts as passed as well
        .OnEnd([this] { BackToPool(); });
}

void FlappyMover::BackToPool()
{
    if (!Owner().IsActiveSelf()) return;
    _inPlay.Cancel();
    _tweenHandler.Dispose();
    Owner().SetActive(false);
    Owner().Parent()->Get<ObjectPooler>().BackToPool(Owner(), _poolTag);
}
