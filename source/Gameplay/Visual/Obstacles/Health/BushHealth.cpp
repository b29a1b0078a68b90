#include "Gameplay/Visual/Obstacles/Health/BushHealth.h"
#include "Gameplay/Pieces/PieceView.h"

void BushHealth::Created()
{
    ChangableOnHealth::Created();
    Owner().Get<PieceView>().BackToPool.Subscribe(Life(), [this](const PieceReturned&) { _clips.Cancel(); });
}

void BushHealth::Fields(FieldList& f) { f.FIELDS(_bushSkeletonAnimation, _BushAnimList); }

void BushHealth::OnHealthChange(int health) { _clips.PlayForHealth(*_bushSkeletonAnimation, _BushAnimList, health); }
