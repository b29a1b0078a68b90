#include "Gameplay/Pieces/Health/SafeHealth.h"

void SafeHealth::OnHealthChange(int health)
{
    int count = int(SafeAnimDatas.size());
    if (health < 1 || health > count || !_safeSkeletonAnimation) return;
    _safeSkeletonAnimation->Play(SafeAnimDatas[size_t(count - health)].IdleAnim, true);
}

void SafeHealth::Fields(FieldList& f) { f.FIELDS(SafeAnimDatas, _safeSkeletonAnimation); }
