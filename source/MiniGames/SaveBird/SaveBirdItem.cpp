#include "MiniGames/SaveBird/SaveBirdItem.h"
#include "Engine/Data/Random.h"
#include "Engine/Motion/Tween.h"
#include "MiniGames/SaveBird/SaveBirdManager.h"

void SaveBirdItem::SetManager(SaveBirdManager& manager) { _manager = manager; }

void SaveBirdItem::StartFall(Vector3 from)
{
    constexpr float Ground = -6;
    constexpr int QuickestSeconds = 1, SlowestSeconds = 5;
    Owner().SetPosition(from);
    Owner().SetActive(true);
    _progress = Move(Owner(), {from.X, Ground}, _random->Next(QuickestSeconds, SlowestSeconds + 1), {.Curve = Linear});
    _progress.OnEnd([this] { HitGround(); });
}

void SaveBirdItem::Saved()
{
    _progress.Kill();
    Owner().SetActive(false);
    _manager->BackToPool(*this);
}

void SaveBirdItem::HitGround()
{
    _falling->SetActive(false);
    _dazed->SetActive(true);
    Punch(*_dazed, Property::Scale, {0.3f, -0.3f}, 0.4);
    _manager->OnLost();
}
