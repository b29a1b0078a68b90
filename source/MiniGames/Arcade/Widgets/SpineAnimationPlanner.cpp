#include "MiniGames/Arcade/Widgets/SpineAnimationPlanner.h"
#include "Engine/Motion/Skeleton.h"

void SpineAnimationPlanner::Fields(FieldList& f) { f.FIELDS(_skeletonAnimation, _anims); }

void SpineAnimationPlanner::Started()
{
    Skeleton& figure = _skeletonAnimation ? *_skeletonAnimation : Owner().Get<Skeleton>();
    figure.Play(_anims.at(0), false);
    for (size_t i = 1; i < _anims.size(); ++i) figure.Queue(_anims[i], i + 1 == _anims.size());
}
