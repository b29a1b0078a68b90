#include "Gameplay/Pieces/ChangableOnHealth.h"
#include "Engine/Data/Assets.h"

void ChangableOnHealth::Created()
{
    if (auto* health = Owner().FindInParents<PieceHealth>())
        health->Changed.Subscribe(Life(), [this](const HealthChanged& change) { OnHealthChange(change.Health); });
}

void SpritePerHealth::OnHealthChange(int health)
{
    if (auto found = _sprites.find(health); found != _sprites.end() && _renderer) _renderer->Shown = found->second;
}

void SpritePerHealth::Fields(FieldList& f) { f("_sprites", _sprites)("_renderer", _renderer); }

void SafeHealth::OnHealthChange(int health)
{
    int count = int(SafeAnimDatas.size());
    if (health < 1 || health > count || !_safeSkeletonAnimation) return;
    _safeSkeletonAnimation->Play(SafeAnimDatas[size_t(count - health)].IdleAnim, true);
}

void SafeHealth::Fields(FieldList& f)
{
    f("SafeAnimDatas", SafeAnimDatas)("_safeSkeletonAnimation", _safeSkeletonAnimation);
}
