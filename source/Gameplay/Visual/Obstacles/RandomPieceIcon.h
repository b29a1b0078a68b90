#pragma once
#include "Engine/Tasks/Loop.h"
#include "Gameplay/Pieces/PieceView.h"

// Chooses a piece's picture by its cell, so that neighbours differ.
class RandomPieceIcon : public Component
{
public:
    void Created() override;
    void Fields(FieldList& f) override;

private:
    Task<> Choose();

    Ref<PieceView> _pieceView;
    Ref<Sprite> _pieceIcon;
    std::vector<PictureRef> _sprites;
};
