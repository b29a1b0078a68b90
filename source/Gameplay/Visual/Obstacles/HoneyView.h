#pragma once
#include "Gameplay/Visual/Obstacles/JoinedView.h"

// On a piece that is joined with those of its kind beside it, each of which is a piece of its own.
class HoneyView : public JoinedView
{
public:
    void PublishHoneyChanged();  // on appearing or going: all such views refit their edges

    void Created() override;
    void Actions(ActionList& a) override;

private:
    Task<> TellAll();
    void SetHoneyParts();
    bool IsNeighborHoney(const GridView& grid, Vector2Int coord) const;

    OptionalService<Topic<Core::PieceStateChange>> _pieceStateChangePub;  // none where there is no board
    Ref<PieceView> _pieceView;
};
