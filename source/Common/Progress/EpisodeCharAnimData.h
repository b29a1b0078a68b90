#pragma once
#include "Engine/Data/Random.h"
#include "Engine/Motion/SkeletonData.h"

// How the character of an episode moves, and the scene behind its merge board: an asset.
struct EpisodeCharAnimData
{
    struct AnimData
    {
        std::vector<std::string> ReferenceAssets;  // clips of the skeleton; one of them plays each time
        bool Loop = false;
        Vector2 DurationRange;  // seconds, at least and at most, until the character moves on

        const std::string& GetRandomAnim(Random& random) const { return random.Pick(ReferenceAssets); }
        void Fields(FieldList& f);
    };

    std::shared_ptr<const ::SkeletonData> SkeletonData;
    AnimData IdleAnim;
    std::vector<AnimData> OtherIdleAnim;
    AnimData InteractAnim;  // when it is tapped
    AnimData UseAnim;       // when an egg is laid on the merge board
    AnimData LockAnim, LockToIdleAnim;
    std::shared_ptr<const ::SkeletonData> BackSkeletonData;  // dressed with the skins of claimed prizes
    AnimData BackAnim;

    void Fields(FieldList& f);
};
