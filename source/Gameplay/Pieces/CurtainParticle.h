#pragma once
#include "Gameplay/Pieces/PieceView.h"

// Lets an effect appear in every cell of a large piece, another one in those that hang below others.
class CurtainParticle : public Component
{
public:
    void InstantiateEffect();

    void Created() override { _pieceView = Owner().FindInParents<PieceView>(); }
    void Actions(ActionList& a) override { a("InstantiateEffect", &CurtainParticle::InstantiateEffect); }

private:
    Ref<PieceView> _pieceView;
};
