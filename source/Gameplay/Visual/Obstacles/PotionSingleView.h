#pragma once
#include "Engine/Tasks/Loop.h"
#include "Gameplay/Pieces/PieceView.h"

// Stands the bottles of a tray on its marks instead of in the middle of their cells.
class PotionSingleView : public Component
{
public:
    void Created() override;
    void Fields(FieldList& f) override { f.FIELDS(_childParents); }

private:
    Task<> PlaceChildren();

    Ref<PieceView> _pieceView;
    std::vector<Ref<SceneObject>> _childParents;  // the marks, in the order of the parts
};
