#include "Gameplay/Pieces/Health/PieceStateChanger.h"
#include "Engine/Data/Assets.h"

void PieceStateChanger::ChangeState(int state)
{
    _currentState = state;
    if (!_spriteRenderer) return;
    if (size_t(state) < _pictures.size()) _spriteRenderer->Shown = _pictures[size_t(state)];
    else if (_colors.empty()) _spriteRenderer->Shown = state == 0 ? _lock : _open;
    else if (size_t(state) < _colors.size()) _spriteRenderer->Tint = _colors[size_t(state)];
}

void PieceStateChanger::Fields(FieldList& f) { f.FIELDS(_pictures, _colors, _spriteRenderer, _lock, _open); }
