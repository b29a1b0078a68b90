#pragma once
#include "Engine/Interface/PointerEvents.h"
#include "Gameplay/Pieces/PieceView.h"

struct PiecePointed
{
    PieceView& Sender;
    PointerEvent& Event;
};

// Passes on what fingers do to one piece. Its object needs a HitArea.
class PieceInteractable : public Component, public IPointerDown, public IPointerUp, public IPointerEnter
{
public:
    std::function<void(const PiecePointed&)> OnPointerDown, OnPointerUp, OnPointerEnter;

    void PointerDown(PointerEvent& event) override { Tell(OnPointerDown, event); }
    void PointerUp(PointerEvent& event) override { Tell(OnPointerUp, event); }
    void PointerEnter(PointerEvent& event) override { Tell(OnPointerEnter, event); }
    void Fields(FieldList& f) override { f.FIELDS(_piece); }

private:
    void Tell(const std::function<void(const PiecePointed&)>& listener, PointerEvent& event)
    {
        if (listener && _piece) listener({*_piece, event});
    }
    Ref<PieceView> _piece;
};
