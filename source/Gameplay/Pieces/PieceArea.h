#pragma once
#include "Engine/Draw/Sprite.h"
#include "Gameplay/Pieces/PieceView.h"

// Lets pictures of a piece cover all the cells of its parts: trays, rails, frames of ice.
class PieceArea : public Component
{
public:
    void Created() override;
    void Fields(FieldList& f) override;

private:
    Task<> Cover();
    void MovePivot(Vector3 to) const;
    Ref<PieceView> _pieceView;
    std::vector<Ref<Sprite>> _whole;  // stretched over all of it
    Ref<SceneObject> _middle;         // only moved there
    Ref<SceneObject> _pivot;          // centre of turning and scaling; moved without its children
    float _cellSize = 1.1f;
    Vector2 _margin;  // units added to the size
};
