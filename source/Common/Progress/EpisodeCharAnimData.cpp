#include "Common/Progress/EpisodeCharAnimData.h"
#include "Engine/Data/Assets.h"

void EpisodeCharAnimData::AnimData::Fields(FieldList& f) { f.FIELDS(ReferenceAssets, Loop, DurationRange); }

void EpisodeCharAnimData::Fields(FieldList& f)
{
    f.FIELDS(SkeletonData, IdleAnim, OtherIdleAnim, InteractAnim, UseAnim, LockAnim, LockToIdleAnim, BackSkeletonData,
        BackAnim);
}
