#include "Gameplay/Pieces/Animation/ColumnPowerUp.h"

void ColumnPowerUp::SetFireEndPos(Vector3 place)
{
    if (_fireEndTrans) _fireEndTrans->SetPosition(place);
    if (_sequencer) _sequencer->Play();
}
