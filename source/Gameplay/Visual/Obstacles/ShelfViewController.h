#pragma once
#include "Gameplay/Pieces/Effects/PieceParticle.h"
#include "Gameplay/Visual/Obstacles/ShelfView.h"

class Template;

// Joins the cells of a large piece. The outline stands as long as the piece, whatever becomes of what lay on it.
class ShelfViewController : public Component
{
public:
    void Created() override;
    void Destroyed() override { Clear(); }
    void Fields(FieldList& f) override;

protected:
    const Ref<PieceView>& Piece() const { return _pieceView; }
    const std::vector<Ref<ShelfView>>& Views() const { return _shelfViews; }
    void DestroyShelf(ShelfView& view);

private:
    Task<> Build();
    void Clear();
    void End();

    Ref<PieceView> _pieceView;
    Ref<PieceParticle> _pieceParticle;  // shown where a cell goes
    AssetRef<Template> _shelfView;
    std::vector<Ref<ShelfView>> _shelfViews;
};
