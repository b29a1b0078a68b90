#include "Common/Progress/EpisodeCharAnimData.h"
#include "Engine/Data/Assets.h"

void EpisodeCharAnimData::AnimData::Fields(FieldList& f)
{
    f("ReferenceAssets", ReferenceAssets)("Loop", Loop)("DurationRange", DurationRange);
}

void EpisodeCharAnimData::Fields(FieldList& f)
{
    f("SkeletonData", SkeletonData)("IdleAnim", IdleAnim)("OtherIdleAnim", OtherIdleAnim);
    f("InteractAnim", InteractAnim)("UseAnim", UseAnim)("LockAnim", LockAnim)("LockToIdleAnim", LockToIdleAnim);
    f("BackSkeletonData", BackSkeletonData)("BackAnim", BackAnim);
}
