#pragma once
#include "Gameplay/Pieces/CustomPieceFactory.h"
#include "Gameplay/Pieces/PieceView.h"

// Pieces for a board that lies on a canvas. They give up their own layer and are drawn like the widgets around them.
class CanvasPieceFactory : public CustomPieceFactory
{
public:
    using CustomPieceFactory::CustomPieceFactory;

    PieceView& Create(Core::PieceId id, Core::PieceInstanceId uniqueId) override
    {
        PieceView& view = CustomPieceFactory::Create(id, uniqueId);
        view.SetSortOrder(0);
        view.SetLayerAndOrder({}, 0);
        return view;
    }
};
