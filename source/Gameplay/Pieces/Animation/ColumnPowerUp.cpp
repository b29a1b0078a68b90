#include "Gameplay/Pieces/Animation/ColumnPowerUp.h"

void ColumnPowerUp::SetFireEndPos(Vector3 place)
{
    if (_fireEndTrans) _fireEndTrans->SetPosition(place);
    if (_sequencer) _sequencer->Play();
}

void ColumnPowerUp::Update()
{
    constexpr float Near = 0.05f;  // units
    if (!_goesOut || !_fire || !_fireEndTrans || !_sequencer || !_sequencer->IsPlaying()) return;
    if ((_fire->Position() - _fireEndTrans->Position()).SquaredLength() > Near * Near) return;
    _sequencer->Stop();
    _goesOut->Play();
}

void ColumnPowerUp::Fields(FieldList& f) { f.FIELDS(_fire, _fireEndTrans, _sequencer, _goesOut); }
