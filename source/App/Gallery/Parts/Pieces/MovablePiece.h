#pragma once
#include "Engine/Motion/Tween.h"
#include "Engine/Scene/Scene.h"

// The view of a piece that moves by itself. The model moves it; this only shows that a move is blocked.
class MovablePiece : public Component
{
public:
    void CantMove()
    {
        _shake.Complete();  // a shake ends where it began, so none may begin in the middle of another
        _shake = Shake(Owner(), Property::LocalPosition, {0.5f, 0.5f, 0}, 0.3, 20, 90);
    }
    void Actions(ActionList& a) override { a("CantMove", &MovablePiece::CantMove); }

private:
    Motion _shake;
};
