#pragma once
#include "Gameplay/Pieces/PieceParticle.h"
#include "Gameplay/Visual/JoinedView.h"

class Template;

// The outline of one cell of a large piece. It lies on the board and may outlast the piece.
class ShelfView : public JoinedView
{
public:
    Vector2Int Coord;
    bool Destroyed = false;

    void Begin(PieceView& cell);
    bool IsThere() const { return _cell && !_cell->IsDestroyed; }
    void SetShelfParts(std::span<const Ref<ShelfView>> all);
    Task<> Leave(double delay, Ref<PieceParticle> effect);  // with the timeline of its object

private:
    PieceViewHandle _cell;
};

// Joins the cells of a large piece, and closes the outline again when one of them goes.
class ShelfViewController : public Component
{
public:
    void Created() override;
    void LateUpdate() override;
    void Destroyed() override { Clear(); }
    void Fields(FieldList& f) override;

protected:
    virtual double GetDelay(Vector2Int) const { return 0; }  // seconds until the outline of a lost cell goes, too
    const Ref<PieceView>& Piece() const { return _pieceView; }

private:
    Task<> Build();
    void Clear();
    void End();
    void DestroyShelf(ShelfView& view);

    Ref<PieceView> _pieceView;
    Ref<PieceParticle> _pieceParticle;  // shown where a cell goes
    std::shared_ptr<const Template> _shelfView;
    std::vector<Ref<ShelfView>> _shelfViews;
};

// Soil crumbles from where it was hit.
class SoilViewController : public ShelfViewController
{
public:
    void Fields(FieldList& f) override;

private:
    double GetDelay(Vector2Int coord) const override;
    int _delayBetweenDestroy = 200;  // milliseconds a cell of distance
};
