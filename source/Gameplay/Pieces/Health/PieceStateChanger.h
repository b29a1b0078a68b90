#pragma once
#include "Engine/Draw/Sprite.h"

// Shows in which state a piece is that changes with hits: by colour, or open and closed.
class PieceStateChanger : public Component
{
public:
    int CurrentState() const { return _currentState; }
    void ChangeState(int state);

    void Fields(FieldList& f) override;

private:
    int _currentState = 0;
    std::vector<PictureRef> _pictures;  // one for each state, or
    std::vector<Colour> _colors;        // one for each state; neither: open and closed
    Ref<Sprite> _spriteRenderer;
    PictureRef _lock, _open;
};
